#pragma once

#include <cstddef>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/record/json.h"
#include "tools/pack/fault.h"

// Where everything stands in a JSON text, comments or not, to tell a fault in it with its line. What follows
// a place at which it is no JSON is not known.
class JsonPlaces {
public:
    explicit JsonPlaces(std::string_view text);

    // The line of what names lead to, each inside the one before, or as far as they lead: "states.3.length".
    // Of two that are called the same it is the last.
    int LineOf(std::string_view path) const;

    struct Twice {
        std::string name;
        int line;  // of the second
    };
    // The names that stand twice in one object.
    const std::vector<Twice>& Doubled() const { return doubled_; }

private:
    struct Collector;
    struct Place {
        size_t number;
        int line;
    };
    const Place* Find(size_t within, std::string_view name) const;

    std::map<std::pair<size_t, std::string>, Place>
        places_;  // by the number of what they stand in; the text is 0
    std::vector<Twice> doubled_;
};

// What ReadJson has said about the text of a file, with the line that it is about.
ContentFault JsonFault(std::string_view file, std::string_view text, const std::string& error);
// Two of one name: only one of them would count.
void RefuseDoubledNames(std::string_view file, std::string_view text);
// Names that no field has, which are passed over where the game reads the same text.
void RefuseUnknownNames(std::string_view file, std::string_view text, const ValueType& type);

// A file that must say what it says in the names of its FIELDS. Throws ContentFault.
template <class T>
T ReadJsonFile(std::string_view file, std::string_view text) {
    T value;
    std::string error;
    if (!ReadJson(text, value, &error)) throw JsonFault(file, text, error);
    RefuseDoubledNames(file, text);
    RefuseUnknownNames(file, text, VALUE_TYPE<T>);
    return value;
}
