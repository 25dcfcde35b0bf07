/*
 * Builds the description of a class: copies of its base's fields and actions, shifted to where the
 * base lies, then its own, then a hash table over the field names. Make keeps each finished
 * Record, and FindField walks the table that Index and Enter filled. Names and limits point into
 * the lists handed in, so those must stay alive.
 */
#include "engine/record/fields.h"

#include <bit>
#include <cmath>
#include <cstring>
#include <deque>
#include <mutex>
#include <stdexcept>
#include <string>

#include "engine/text/ascii.h"

namespace {

// "... [with T = JsonData::PetRow]" -> "PetRow"
std::string_view ClassName(std::string_view function) {
    size_t start = function.find("T = ");
    if (start == std::string_view::npos) return function;
    std::string_view name = function.substr(start + 4);
    name = name.substr(0, name.find_first_of(";]"));
    size_t colon = name.rfind(':');
    return colon == std::string_view::npos ? name : name.substr(colon + 1);
}

// Eight letters at a time; the bit that tells small from capital letters is set in all of them.
size_t HashIgnoringCase(std::string_view text) {
    constexpr uint64_t SMALL = 0x2020202020202020;
    constexpr uint64_t FACTOR = 0x9E3779B97F4A7C15;
    uint64_t hash = text.size();
    // Stops at 8 letters or fewer, so that the copy into `rest` fits: 20 letters take two rounds
    // and leave 4.
    for (; text.size() > 8; text.remove_prefix(8)) {
        uint64_t letters;
        std::memcpy(&letters, text.data(), 8);
        hash = (hash ^ (letters | SMALL)) * FACTOR;
        // Brings the high bits down, because the table uses only the low ones.
        hash ^= hash >> 32;
    }
    uint64_t rest = 0;
    std::memcpy(&rest, text.data(), text.size());
    hash = (hash ^ (rest | SMALL)) * FACTOR;
    return hash ^ hash >> 32;
}

}  // namespace

const Record* Record::Make(const char* function, const Own& own) {
    static std::mutex mutex;
    // A deque, because growing it at the end leaves the records in place, and their addresses are
    // handed out.
    static std::deque<Record> records;
    std::lock_guard lock(mutex);
    return &records.emplace_back(function, own);
}

Record::Record(std::string_view function, const Own& own) : name(ClassName(function)), base(own.base) {
    if (base) {
        for (Field field : base->fields) {
            // The base's list already holds what it inherited. A field at 8 in a base that lies at
            // 16 ends up at 24.
            field.offset += own.baseOffset;
            fields.push_back(field);
        }
        for (Action action : base->actions) {
            action.offset += own.baseOffset;
            actions.push_back(action);
        }
    }
    // A field or operation hides the inherited one of its name.
    for (const Field& field : own.fields) {
        std::erase_if(fields, [&](const Field& other) { return other.name == field.name; });
        fields.push_back(field);
    }
    for (const Action& action : own.actions) {
        std::erase_if(actions, [&](const Action& other) { return other.name == action.name; });
        actions.push_back(action);
    }
    // Comes last, because the table stores positions in `fields`, which must not shift afterwards.
    Index(own.marks);
}

void Record::Index(std::span<const FieldMark> marks) {
    // A power of two, so that a mask can wrap positions, and more than twice the names, so that a
    // free slot ends every search: 3 fields and 1 mark give 9, rounded up to 16.
    slots_.resize(std::bit_ceil((fields.size() + marks.size()) * 2 + 1));
    for (size_t i = 0; i < fields.size(); ++i) Enter(fields[i].name, static_cast<uint16_t>(i));
    for (const FieldMark& mark : marks) {
        size_t at = 0;
        while (at < fields.size() && fields[at].name != mark.field) ++at;
        if (at == fields.size())
            throw std::logic_error("no field for a mark: " + std::string(name) + "." +
                                   std::string(mark.field));
        if (!mark.alsoNamed.empty()) Enter(mark.alsoNamed, static_cast<uint16_t>(at));
        if (mark.least > -HUGE_VAL || mark.most < HUGE_VAL) fields[at].limits = &mark;
    }
}

void Record::Enter(std::string_view name, uint16_t field) {
    // An empty name means a free slot; from a taken one the search moves on, and from the last
    // slot back to the first.
    size_t at = HashIgnoringCase(name) & (slots_.size() - 1);
    while (!slots_[at].name.empty()) at = (at + 1) & (slots_.size() - 1);
    slots_[at] = {name, field};
}

const Field* Record::FindField(std::string_view wanted) const {
    const Field* similar = nullptr;
    // Spellings that differ only in letter case hash alike and start at the same slot. An exact
    // name ends the search at once; the first similar one has to wait until a free slot shows that
    // no exact one follows.
    for (size_t at = HashIgnoringCase(wanted) & (slots_.size() - 1); !slots_[at].name.empty();
         at = (at + 1) & (slots_.size() - 1)) {
        if (slots_[at].name == wanted) return &fields[slots_[at].field];
        if (!similar && SameIgnoringCase(slots_[at].name, wanted)) similar = &fields[slots_[at].field];
    }
    return similar;
}

const Action* Record::FindAction(std::string_view wanted) const {
    for (const Action& action : actions)
        if (action.name == wanted) return &action;
    return nullptr;
}
