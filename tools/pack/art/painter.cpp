/*
 * Paints the pictures that a JSON text describes. PaintArt parses the text and the shared styles,
 * then has one Painter work through the listed pictures: a description is first completed from
 * what it is like, its layers are read into ArtLayers, and these are drawn in order on one canvas.
 * A layer may itself show another picture, which goes the same way one level deeper. ListArt walks
 * the same list without painting, and DrawingsIn searches the text without parsing it. What Refuse
 * throws inside a picture gets its file, line and picture name in ForEachPicture.
 */
#include "tools/pack/art/painter.h"

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "engine/files/files.h"
#include "engine/palette.h"
#include "tools/pack/art/emoji.h"
#include "tools/pack/art/glyphs.h"
#include "tools/pack/art/layer.h"
#include "tools/pack/fault.h"

namespace {

using Json = rapidjson::Value;
using Memory = rapidjson::Document::AllocatorType;
namespace fs = std::filesystem;

constexpr std::string_view DRAWING = "svg:";        // stands before the name of an SVG file
constexpr std::string_view CREATURE = "creature:";  // before the number of a species

// Also the square that a creature's layer is read with.
constexpr float EMOJI_HEIGHT = 128;  // without a size
// In percent, for emojis that a layer names; a "card" of the layer's own replaces it.
constexpr float EMOJI_OUTLINE = 3;
constexpr int CARD_SHADES = 40, CARD_OPACITIES = 16;

// Small letters only, so in "$head2" the word is "head" and the 2 stays in the drawing.
bool IsLetter(char c) {
    return c >= 'a' && c <= 'z';
}

fs::path DrawingFile(const std::string& name, const ArtShelf& shelf) {
    return shelf.drawings / (name + ".svg");
}

// The figures of all creatures.
fs::path CreaturesFile(const ArtShelf& shelf) {
    return shelf.drawings.parent_path() / "stage/Creatures.json";
}

void Parse(rapidjson::Document& into, const std::string& text, const std::string& fileName) {
    into.Parse<rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag>(text.c_str(),
                                                                                    text.size());
    if (into.HasParseError())
        throw ContentFault(fileName, LineOf(text, into.GetErrorOffset()),
                           rapidjson::GetParseError_En(into.GetParseError()));
    // Find may be called on the root from here on; RapidJSON looks up members in objects only.
    if (!into.IsObject()) throw ContentFault(fileName, 1, "must be one object");
}

// Knows neither file nor line. Code that runs outside the `try` of ForEachPicture has to throw a
// ContentFault itself, as ReadScale does.
[[noreturn]] void Refuse(const std::string& reason) {
    throw std::runtime_error(reason);
}

std::string Text(const Json& value) {
    if (!value.IsString()) Refuse("a text is expected");
    return {value.GetString(), value.GetStringLength()};
}

float Number(const Json& value) {
    if (!value.IsNumber()) Refuse("a number is expected");
    return value.GetFloat();
}

bool Switch(const Json& value) {
    if (!value.IsBool()) Refuse("true or false is expected");
    return value.GetBool();
}

// One number for all, or a list of `count`.
Vec4 Numbers(const Json& value, unsigned count) {
    Vec4 numbers(0);
    // Fills all four whatever `count` is, so "size": 64 means 64 by 64.
    if (value.IsNumber()) return Vec4(value.GetFloat());
    if (!value.IsArray() || value.Size() != count)
        Refuse("a list of " + std::to_string(count) + " numbers is expected");
    for (unsigned i = 0; i < count; ++i) numbers[i] = Number(value[i]);
    return numbers;
}

// `object` must be an object. The result points into it and holds only until its members change.
const Json* Find(const Json& object, const char* key) {
    auto found = object.FindMember(key);
    return found == object.MemberEnd() ? nullptr : &found->value;
}

// The pixels of one layout unit.
float ReadScale(const Json& file, const std::string& text, const std::string& fileName) {
    const Json* scale = Find(file, "scale");
    if (!scale) return 1;
    // A value that is no number becomes 0 and fails the same check as one out of range.
    const float pixels = scale->IsNumber() ? scale->GetFloat() : 0;
    if (!(pixels > 0 && pixels <= 8))
        throw ContentFault(fileName, LineOfKey(text, "scale"), "scale must lie above 0, up to 8");
    return pixels;
}

// Everything needed to paint the pictures of one file.
class Painter {
public:
    // Keeps references to the documents and the shelf, so these must outlive the painter.
    Painter(const rapidjson::Document& file, const rapidjson::Document& styles, const ArtShelf& shelf,
            float scale)
        : file_(file), styles_(styles), shelf_(shelf), scale_(scale) {}

    // For the pictures that the file lists itself. One reached through a layer goes straight to
    // Paint and does not get the file's common "like".
    ArtPicture PaintListed(const Json& description) {
        const Json* like = CommonPart(description);
        if (!like) return Paint(description);
        Json picture(rapidjson::kObjectType);
        if (description.IsObject())
            picture.CopyFrom(description, memory_);
        else
            picture.AddMember("draw", Json(description, memory_), memory_);
        // CommonPart has made sure that the description has no "like" of its own, so there won't
        // be two.
        picture.AddMember("like", Json(*like, memory_), memory_);
        return Paint(picture);
    }

    ArtPicture Paint(const Json& description, int depth = 0) {
        // Each picture shown inside another adds one to the depth; two that show each other would
        // never end otherwise.
        if (depth > 8) Refuse("pictures that use each other in a circle");
        Json picture = Resolve(description);
        Vec2 size(0);
        // The picture's own size goes before the file's. With neither it stays 0 and is worked out
        // once the layers are known.
        if (const Json* own = Find(picture, "size"))
            size = Vec2(Numbers(*own, 2));
        else if (const Json* common = Find(file_, "size"))
            size = Vec2(Numbers(*common, 2));

        std::vector<ArtLayer> layers;
        const Json& list = picture["layers"];
        if (!list.IsArray() || list.Empty()) Refuse("layers must be a list");
        for (const Json& each : list.GetArray()) layers.push_back(ReadLayer(each, size, depth));
        if (size == Vec2(0)) {
            if (layers.size() != 1 || layers[0].kind != ArtLayer::Picture) Refuse("size is missing");
            ArtLayer& only = layers[0];
            // Only the height is set. The width stays 0, and the next step finds it from the
            // drawing's shape.
            if (only.card)
                size.y = EMOJI_HEIGHT;
            else
                size = only.drawing ? only.drawing->Size()
                                    : Vec2(only.picture.Width(), only.picture.Height()) / scale_;
            only.max = size;
        }
        if (size.x == 0 || size.y == 0) {  // as the picture's shape asks
            if (layers.size() != 1 || !layers[0].drawing)
                Refuse("a width or height of 0 needs one drawing alone");
            ArtLayer& only = layers[0];
            // The side left at 0 gets the most a canvas may have, so the other one decides. A size
            // of 0 by 128 at scale 2 allows 4096 by 256 pixels.
            const Vec2 most(size.x ? size.x * scale_ : 4096, size.y ? size.y * scale_ : 4096);
            only.picture = only.PaintDrawing(most);
            // From here on the layer is a ready picture. Its card stays set, which the test for
            // Round below still needs.
            only.drawing = nullptr;
            only.colours = {};
            size = Vec2(only.picture.Width(), only.picture.Height()) / scale_;
            only.max = size;
        }
        // A margin on all four sides: the layers move by it and the canvas grows by twice as much.
        // Size 30 with 2 outside at scale 2 gives 68 pixels, with the layers starting at pixel 4.
        const Json* around = Find(picture, "outside");
        const float outside = around ? Number(*around) : 0;
        for (ArtLayer& layer : layers) {
            layer.min += outside;
            layer.max += outside;
        }
        const Vec2 pixels = glm::round((size + 2 * outside) * scale_);
        // Written as "not within" so that a size that is not a number is refused as well.
        if (!(pixels.x >= 1 && pixels.y >= 1 && pixels.x <= 4096 && pixels.y <= 4096))
            Refuse("size must lie between 1 and 4096 pixels");

        ArtPicture painted;
        painted.canvas = ArtCanvas(int(pixels.x), int(pixels.y));
        painted.outside = int(std::lround(outside * scale_));
        if (const Json* repeat = Find(picture, "repeat")) painted.repeat = Switch(*repeat);
        for (const ArtLayer& layer : layers) layer.DrawOn(painted.canvas, scale_);
        // One layer without a card is enough to leave the canvas as it was painted.
        if (std::ranges::all_of(layers, [](const ArtLayer& layer) { return layer.card.has_value(); }))
            painted.canvas.Round(CARD_SHADES, CARD_OPACITIES);
        if (const Json* border = Find(picture, "border")) {
            const Vec4 units = Numbers(*border, 4);
            // The border is given without the margin and stored with it: 5 units with 2 outside at
            // scale 2 become 14 pixels. Sides 0 and 2 share the width, 1 and 3 the height.
            for (int side = 0; side < 4; ++side)
                painted.border[side] = int(std::lround((units[side] + outside) * scale_));
            if (painted.border[0] + painted.border[2] > pixels.x ||
                painted.border[1] + painted.border[3] > pixels.y)
                Refuse("the border is wider than the picture");
        }
        return painted;
    }

private:
    static bool IsPictureKey(std::string_view key) {
        // Keys that belong to the picture as a whole. Other keys describe its single layer or are
        // values for "$name", so a new picture key must be added here or it ends up in a layer.
        static const std::set<std::string_view> keys = {"size",   "border", "outside",
                                                        "repeat", "layers", "like"};
        return keys.contains(key);
    }

    // What the file says that its pictures are like, unless they have layers or say it themselves.
    const Json* CommonPart(const Json& description) const {
        const Json* like = Find(file_, "like");
        // A list holds finished layers, so there is nothing for the common part to add.
        if (!like || description.IsArray()) return nullptr;
        if (description.IsObject() && (Find(description, "like") || Find(description, "layers")))
            return nullptr;
        return like;
    }

    // A description with all that it is like filled in.
    Json Whole(const Json& description, int depth = 0) {
        if (depth > 8) Refuse("pictures that are like each other in a circle");
        if (description.IsObject()) {
            const Json* like = Find(description, "like");
            if (!like) return Json(description, memory_);
            const Json* base = FindPart(Text(*like));
            if (!base) Refuse("there is no part \"" + Text(*like) + "\"");
            // The base is completed first and the description laid over it, so the nearest one
            // wins along a chain of "like".
            return Merge(Whole(*base, depth + 1), description);
        }
        // A text or a list is short for a picture that has nothing but layers: "box" becomes
        // {"layers": ["box"]}.
        Json layers(rapidjson::kArrayType);
        if (description.IsArray())
            layers.CopyFrom(description, memory_);
        else
            layers.PushBack(Json(description, memory_), memory_);
        Json picture(rapidjson::kObjectType);
        picture.AddMember("layers", layers, memory_);
        return picture;
    }

    // The same, ready to be painted: a picture without layers is one layer itself, and "$name" in the
    // layers becomes the picture's own value of that name.
    Json Resolve(const Json& description) {
        Json picture = Whole(description);
        // {"size": 64, "draw": "box", "radius": 8} gets the layers [{"draw": "box", "radius": 8}].
        // This way ends before Fill, so "$name" is replaced only in pictures that have "layers".
        if (!Find(picture, "layers")) {
            Json layer(rapidjson::kObjectType);
            for (const auto& member : picture.GetObject())
                if (!IsPictureKey(Text(member.name)))
                    layer.AddMember(Json(member.name, memory_), Json(member.value, memory_), memory_);
            Json layers(rapidjson::kArrayType);
            picture.AddMember("layers", layers.PushBack(layer, memory_), memory_);
            return picture;
        }
        std::set<std::string> used;
        Fill(picture["layers"], picture, used);
        // A value that no layer asks for is most likely a misspelt key, so it is refused rather
        // than passed over.
        for (const auto& member : picture.GetObject())
            if (!IsPictureKey(Text(member.name)) && !used.contains(Text(member.name)))
                Refuse("nothing uses \"" + Text(member.name) + "\"");
        return picture;
    }

    // Works on whole members: "layers" in the changes replace those of the base and are not joined
    // with them. `changes` must be an object.
    Json Merge(const Json& base, const Json& changes) {
        Json merged(base, memory_);
        for (const auto& member : changes.GetObject()) {
            // AddMember does not look for an equal name, so without this the old value would stay
            // and be found first.
            merged.RemoveMember(member.name);
            merged.AddMember(Json(member.name, memory_), Json(member.value, memory_), memory_);
        }
        return merged;
    }

    // Replaces texts that are "$name" from end to end, at any depth, also inside "with". A lone
    // "$" and a "$" further along in a text stay. What is put in is not searched again.
    void Fill(Json& value, const Json& picture, std::set<std::string>& used) {
        if (value.IsArray())
            for (Json& each : value.GetArray()) Fill(each, picture, used);
        if (value.IsObject())
            for (auto& member : value.GetObject()) Fill(member.value, picture, used);
        if (!value.IsString() || value.GetStringLength() < 2 || value.GetString()[0] != '$') return;
        const std::string name = value.GetString() + 1;
        const Json* own = Find(picture, name.c_str());
        if (!own) Refuse("\"" + name + "\" is missing");
        used.insert(name);
        value.CopyFrom(*own, memory_);
    }

    const Json* FindPart(const std::string& name) const {
        // The group counts before the document: a shared part is found before a sprite of the same
        // name in the file. The result points into one of the two documents, not into the
        // painter's memory.
        for (const char* group : {"parts", "sprites", "textures"})
            for (const Json* root : {static_cast<const Json*>(&file_), static_cast<const Json*>(&styles_)})
                if (const Json* parts = Find(*root, group))
                    if (const Json* part = Find(*parts, name.c_str())) return part;
        return nullptr;
    }

    // "RRGGBB[AA]", a name that layouts know too, or one from the shared colours; "/40" behind it leaves
    // 40 percent of its opacity.
    Color ReadColour(const Json& value) const {
        std::string text = Text(value), share;
        Color colour;
        // The whole text is tried first, with its slash if it has one.
        if (ReadNamedColor(text, colour)) return colour;
        if (size_t slash = text.find('/'); slash != text.npos) {
            share = text.substr(slash + 1);
            text.resize(slash);
        }
        if (const Json* colours = Find(styles_, "colours"))
            if (const Json* named = Find(*colours, text.c_str())) text = Text(*named);
        if (!ReadColor(text, colour)) Refuse("\"" + text + "\" is no colour");
        // An opacity of 0.5 with "/40" ends as 0.2.
        if (!share.empty()) colour.a *= std::strtof(share.c_str(), nullptr) / 100;
        return colour;
    }

    ArtFill ReadFill(const Json& value) const {
        ArtFill fill;
        if (!value.IsArray()) {
            fill.colours.push_back(ReadColour(value));
            return fill;
        }
        for (const Json& each : value.GetArray()) {
            // The direction may stand anywhere among the colours, and the last one counts; without
            // one they run downwards. A value that is no text matches neither word and is refused
            // by ReadColour.
            if (each == "right")
                fill.way = ArtFill::Right;
            else if (each == "out")
                fill.way = ArtFill::Out;
            else
                fill.colours.push_back(ReadColour(each));
        }
        if (fill.colours.empty()) Refuse("a colour is missing");
        return fill;
    }

    std::string ReadDrawing(const std::string& name) const {
        // `name` still has its "svg:", which is cut off here.
        const fs::path file = DrawingFile(name.substr(DRAWING.size()), shelf_);
        const std::optional<std::string> svg = ReadWholeFile(file.string());
        if (!svg) Refuse("there is no drawing " + file.filename().string());
        return *svg;
    }

    // Fills in the words that a drawing leaves open, "$head" say: by an emoji, another drawing or a text.
    // What is filled in may have such words itself.
    void FillDrawing(std::string& svg, const Json* words) const {
        int filled = 0;
        // `at` stays where it is after a replacement, so the text just put in is searched for
        // words too.
        for (size_t at = 0; (at = svg.find('$', at)) != svg.npos;) {
            const size_t end = std::find_if_not(svg.begin() + at + 1, svg.end(), IsLetter) - svg.begin();
            const std::string word = svg.substr(at + 1, end - at - 1);
            const Json* own = words ? Find(*words, word.c_str()) : nullptr;
            if (!own) Refuse("the drawing needs \"" + word + "\"");
            // A drawing that contains itself would grow for ever; the 101st replacement ends it.
            if (++filled > 100) Refuse("\"" + word + "\" is filled in without end");
            std::string value = Text(*own);
            if (value.starts_with(DRAWING)) {
                value = ReadDrawing(value);
                // Keeps what stands between the outer <svg ...> tag and the last </svg>, as it
                // goes inside another drawing.
                const size_t start = value.find('>', value.find("<svg")) + 1;
                value = value.substr(start, value.rfind("</svg>") - start);
            } else if (!value.empty() && !isascii(uint8_t(value[0]))) {
                value = EmojiShapes(value);
            }
            svg.replace(at, end - at, value);
        }
    }

    // A creature as it stands on the stage, to be painted at any size.
    ArtLayer ReadCreature(const std::string& number) const {
        const fs::path path = CreaturesFile(shelf_);
        rapidjson::Document file;
        const std::string text = ReadWholeFile(path.string()).value_or(""), name = path.filename().string();
        Parse(file, text, name);
        // A painter of its own, because "like" and part names in a figure refer to the creatures'
        // file. The layer it returns shares ownership of the drawing and so outlives it.
        Painter painter(file, styles_, shelf_, ReadScale(file, text, name));
        const Json* figure = painter.FindPart(number);
        if (!figure) Refuse("there is no creature " + number);
        const Json picture = painter.Resolve(*figure);
        // The first layer stands for the whole figure. ReadDraw takes its drawing, card and
        // colours, not its place.
        return painter.ReadLayer(picture["layers"][0], Vec2(EMOJI_HEIGHT), 0);
    }

    // What a layer shows: "box", an emoji, a shared shape or another picture.
    void ReadDraw(const std::string& name, const Json* words, ArtLayer& layer, int depth) {
        if (name.empty()) Refuse("a layer shows nothing");
        if (name == "box") return;
        if (name == "circle") {
            // Far more than a box can hold; BoxDistance cuts it to half the shorter side, which
            // makes a square a circle.
            layer.radii = Vec4(1e6f);
            return;
        }
        // Shared shapes come before the prefixes and parts, so a shape hides a part of the same
        // name.
        if (const Json* shapes = Find(styles_, "shapes"))
            if (const Json* shape = Find(*shapes, name.c_str())) {
                layer.kind = ArtLayer::Path;
                layer.outline = ArtOutline::Read(Text(*shape));
                return;
            }
        layer.kind = ArtLayer::Picture;
        if (name.starts_with(DRAWING)) {
            std::string svg = ReadDrawing(name);
            FillDrawing(svg, words);
            layer.drawing = std::make_shared<ArtDrawing>(svg);
        } else if (name.starts_with(CREATURE)) {
            const ArtLayer figure = ReadCreature(name.substr(CREATURE.size()));
            layer.drawing = figure.drawing, layer.card = figure.card;
            // Joined with what the layer has, since its own "hue", "saturation" and "light" may be
            // read before or after "draw".
            layer.colours.hue += figure.colours.hue;
            layer.colours.saturation *= figure.colours.saturation;
            layer.colours.light *= figure.colours.light;
        } else if (const Json* part = FindPart(name)) {
            // Takes the pixels only; border, repeat and margin width of the inner picture are
            // dropped.
            layer.picture = Paint(*part, depth + 1).canvas;
        } else {
            // Reached by names that matched nothing above, so a misspelt part name is treated as
            // an emoji too.
            layer.drawing = EmojiDrawing(name), layer.card = EMOJI_OUTLINE;
        }
    }

    ArtLayer ReadLayer(const Json& value, Vec2 size, int depth) {
        ArtLayer layer;
        // Fills the whole picture unless "at" or "inset" says otherwise.
        layer.max = size;
        layer.fill.colours = {Color()};
        if (value.IsString()) {
            ReadDraw(Text(value), nullptr, layer, depth);
            return layer;
        }
        if (!value.IsObject()) Refuse("a layer is a text or an object");
        // A further plain number or switch needs just an entry in these tables; other keys need a
        // branch below.
        static const std::map<std::string, float ArtLayer::*> numbers = {{"width", &ArtLayer::width},
                                                                         {"soft", &ArtLayer::soft},
                                                                         {"grow", &ArtLayer::grow},
                                                                         {"turn", &ArtLayer::turn},
                                                                         {"alpha", &ArtLayer::alpha}};
        static const std::map<std::string, bool ArtLayer::*> switches = {
            {"mirror", &ArtLayer::mirror}, {"clip", &ArtLayer::clip}, {"erase", &ArtLayer::erase}};
        float inset = 0;
        // Held back until all keys are read, as "draw" may set the card of an emoji after "card"
        // was read.
        std::optional<float> card;
        for (const auto& [key, member] : value.GetObject()) {
            const std::string name = Text(key);
            if (auto number = numbers.find(name); number != numbers.end()) {
                layer.*number->second = Number(member);
            } else if (auto found = switches.find(name); found != switches.end()) {
                layer.*found->second = Switch(member);
            } else if (name == "draw") {
                const Vec4 radii = layer.radii;
                // "with" is looked up here because it may stand after "draw"; its own branch only
                // checks it.
                ReadDraw(Text(member), Find(value, "with"), layer, depth);
                layer.radii = glm::max(layer.radii, radii);
            } else if (name == "with") {
                if (!member.IsObject()) Refuse("\"with\" must be an object");
            } else if (name == "text") {
                layer.kind = ArtLayer::Path;
                layer.keepRatio = true;
                layer.outline = TextOutline(Text(member));
            } else if (name == "card") {
                card = Number(member);
            } else if (name == "hue") {
                layer.colours.hue += Number(member);
            } else if (name == "saturation") {
                layer.colours.saturation *= Number(member);
            } else if (name == "light") {
                layer.colours.light *= Number(member);
            } else if (name == "at") {
                const Vec4 place = Numbers(member, 4);
                // Left, top, width, height: [10, 20, 30, 40] reaches from (10, 20) to (40, 60).
                layer.min = Vec2(place);
                layer.max = layer.min + Vec2(place.z, place.w);
            } else if (name == "inset") {
                inset = Number(member);
            } else if (name == "radius") {
                layer.radii = Numbers(member, 4);
            } else if (name == "fill") {
                layer.fill = ReadFill(member);
            } else if (name == "line") {
                layer.line = ReadFill(member);
            } else if (name == "tint") {
                layer.tint = ReadColour(member);
            } else if (name == "shadow") {
                if (!member.IsArray() || member.Size() != 4)
                    Refuse("a shadow is [colour, blur, right, down]");
                layer.shadow = ReadColour(member[0]);
                layer.shadowBlur = Number(member[1]);
                layer.shadowOffset = {Number(member[2]), Number(member[3])};
            } else {
                Refuse("a layer has no \"" + name + "\"");
            }
        }
        if (card) layer.card = card;
        if (!layer.line.IsEmpty() && layer.width == 0) layer.width = 1;
        // After the loop, because "at" would overwrite it. An inset of 10 in a picture of 100
        // leaves 10 to 90.
        layer.min += inset;
        layer.max -= inset;
        // A line of the layer's own takes the place of the paper outline, unless "card" asks for
        // both.
        if (!layer.line.IsEmpty() && !card) layer.card.reset();
        // With a side still at 0 the room isn't known yet, so the check is left out.
        if (size.x != 0 && size.y != 0 && (layer.max.x <= layer.min.x || layer.max.y <= layer.min.y))
            Refuse("a layer without room");
        return layer;
    }

    const rapidjson::Document& file_;
    const rapidjson::Document& styles_;
    const ArtShelf& shelf_;
    // Lends its allocator to the JSON values that the painter builds, which must not outlive it.
    // It has to stand before `memory_`, as members are set up in this order.
    rapidjson::Document own_;
    Memory& memory_ = own_.GetAllocator();
    float scale_;
};

// Calls `work(name, description)` for each picture that a file gives out; what it refuses gets its place.
template <class F>
ArtFile ForEachPicture(const rapidjson::Document& file, const std::string& text, const std::string& fileName,
                       F work) {
    const Json* sprites = Find(file, "sprites");
    const Json* textures = Find(file, "textures");
    const Json* pictures = sprites ? sprites : textures;
    // Exactly one of the two must be there, and "sprites" makes the result an atlas.
    if (!pictures || !pictures->IsObject() || (sprites && textures))
        throw ContentFault(fileName, 1, "must have either \"sprites\" or \"textures\"");
    ArtFile art;
    art.isAtlas = sprites != nullptr;
    std::set<std::string> names;
    for (const auto& member : pictures->GetObject()) {
        const std::string name = Text(member.name);
        try {
            // RapidJSON keeps members of equal name side by side, so doubles have to be found
            // here.
            if (!names.insert(name).second) Refuse("stands here twice");
            art.pictures.push_back(work(member.value));
            art.pictures.back().name = name;
        } catch (const std::exception& fault) {
            throw ContentFault(fileName, LineOfKey(text, name), "\"" + name + "\": " + fault.what());
        }
    }
    return art;
}

}  // namespace

ArtFile PaintArt(const std::string& text, const std::string& fileName, const ArtShelf& shelf) {
    rapidjson::Document file, shared;
    Parse(file, text, fileName);
    Parse(shared, shelf.styles, "art/styles.json");
    const float scale = ReadScale(file, text, fileName);
    // Declared after both documents, so it is gone before they are.
    Painter painter(file, shared, shelf, scale);
    ArtFile art = ForEachPicture(file, text, fileName,
                                 [&](const Json& description) { return painter.PaintListed(description); });
    art.scale = scale;
    return art;
}

// Gives the names in the file's order, with empty pictures. Descriptions aren't looked at, so
// their mistakes show only in PaintArt; double names are refused here too.
ArtFile ListArt(const std::string& text, const std::string& fileName) {
    rapidjson::Document file;
    Parse(file, text, fileName);
    return ForEachPicture(file, text, fileName, [](const Json&) { return ArtPicture(); });
}

std::vector<fs::path> DrawingsIn(const std::string& text, const ArtShelf& shelf) {
    std::vector<fs::path> files;
    std::string all = text;
    if (text.find(CREATURE) != text.npos) {
        files.push_back(CreaturesFile(shelf));
        // The creatures' file is added whole, so the drawings of all species are listed, not just
        // those that the text names.
        all += ReadWholeFile(files.back().string()).value_or("");
    }
    for (size_t at = 0; (at = all.find(DRAWING, at)) != all.npos;) {
        at += DRAWING.size();
        // The name runs up to the next quote. As this is a plain search, names inside comments
        // count too, and a drawing used twice is listed twice.
        files.push_back(DrawingFile(all.substr(at, all.find('"', at) - at), shelf));
    }
    return files;
}
