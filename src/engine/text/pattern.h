#pragma once

#include <memory>
#include <string>
#include <string_view>

// A regular expression over whole characters of any script; letter case is ignored. Compile once, use often.
// An expression that does not compile gives a pattern that is false, finds nothing and changes nothing.
class Pattern {
public:
    Pattern() = default;
    explicit Pattern(std::string_view expression);

    explicit operator bool() const { return compiled_ != nullptr; }
    // Anywhere in the text.
    bool FoundIn(std::string_view text) const;
    // Every match replaced by `by`, which is taken as it stands.
    std::string Replace(std::string_view text, std::string_view by) const;
    // An expression that matches just this text.
    static std::string Literal(std::string_view text);

private:
    struct Compiled;
    std::shared_ptr<const Compiled> compiled_;
};
