/*
 * Finds the SVG shapes of an emoji in two JSON files, one from characters to names and one from
 * names to drawings. EmojiShapes loads both on its first call and hands out views into them;
 * EmojiDrawing wraps such a view into a complete SVG.
 */
#include "tools/pack/art/emoji.h"

#include <simdjson.h>
#include <unicode/utf8.h>

#include <stdexcept>

namespace {

// A set of drawings that `setup` installs, and the names of the drawings by their characters.
class EmojiSet {
public:
    EmojiSet() {
        const std::string folder = EMOJI_FOLDER;
        if (drawingsParser_.load(folder + "/icons.json").get(drawings_) ||
            namesParser_.load(folder + "/chars.json").get(names_))
            throw std::runtime_error("the drawings of emoji are missing: run ./setup");
    }

    // The inner part of an SVG file.
    std::string_view Find(std::string_view emoji) const {
        // A heart, U+2764 followed by U+FE0F, gives "2764-fe0f" and "2764". The full key is tried
        // first, the bare one only if it is unknown.
        std::string whole, bare;  // without the sign that only asks for colours
        for (int32_t at = 0, length = int32_t(emoji.size()); at < length;) {
            UChar32 character = 0;
            U8_NEXT(emoji.data(), at, length, character);
            // Broken UTF-8 yields a negative character, which prints as eight digits and just fits
            // with the closing zero.
            char code[9];
            std::snprintf(code, sizeof code, "%x", unsigned(character));
            whole += (whole.empty() ? "" : "-") + std::string(code);
            if (character != 0xFE0F) bare += (bare.empty() ? "" : "-") + std::string(code);
        }
        std::string_view name, body;
        if (names_[whole].get(name) && names_[bare].get(name)) return {};
        // A name without a drawing of its own may be an alias; one step to its parent is followed,
        // no further.
        if (drawings_["icons"][name]["body"].get(body)) {
            if (drawings_["aliases"][name]["parent"].get(name)) return {};
            if (drawings_["icons"][name]["body"].get(body)) return {};
        }
        return body;
    }

private:
    // The elements point into memory of their parsers, so these must live as long.
    simdjson::dom::parser drawingsParser_, namesParser_;
    simdjson::dom::element drawings_, names_;
};

}  // namespace

std::string_view EmojiShapes(std::string_view emoji) {
    // Made on the first call and kept until the program ends, which keeps the returned views
    // valid. If loading throws, the next call tries again.
    static const EmojiSet set;
    const std::string_view body = set.Find(emoji);
    if (body.empty()) throw std::runtime_error("there is no picture for \"" + std::string(emoji) + "\"");
    return body;
}

std::shared_ptr<const ArtDrawing> EmojiDrawing(std::string_view emoji) {
    return std::make_shared<ArtDrawing>(
        R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 128 128">)" +
        std::string(EmojiShapes(emoji)) + "</svg>");
}
