/*
 * Draws sky, discs, hills and ground as one coloured dome around the eye. Build makes the dome
 * once, with radius 1, from a look that was set, named or, failing both, Dusk. Paint turns, scales
 * and moves a copy of it to the eye, and makes that copy anew only when something has changed.
 * SetLook empties both lists, which is what leads to a new Build.
 */
#include "engine/stage/world/backdrop.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/assets/loaded_bundles.h"
#include "engine/assets/named_assets.h"
#include "engine/record/json.h"
#include "engine/scene/object.h"

COMPONENT(Backdrop)

namespace {

constexpr int SECTORS = 24;
constexpr float SOFT_EDGE = 0.12f;  // degrees

// Takes red from the highest of the three bytes: 0x7A6A94 gives 122, 106 and 148, each divided by
// 255.
Color Rgb(uint32_t rgb, float alpha = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}

std::shared_ptr<const BackdropLook> Named(std::string_view name) {
    static NamedAssets<const BackdropLook> known("Backdrop");
    return known.Find(name, [&](std::string& error) -> std::shared_ptr<const BackdropLook> {
        BundleRef bundle = LoadedBundles::Holding(BundlePart::Text, name);
        auto text = bundle ? bundle->ReadText(name) : std::nullopt;
        auto read = std::make_shared<BackdropLook>();
        // Null if no bundle holds the name, the text can't be read or the JSON does not fit; Build
        // then falls back to Dusk.
        return text && ReadJson(*text, *read, &error) ? read : nullptr;
    });
}

// Collects triangles on a dome of radius 1; places are given in degrees.
class Dome {
public:
    std::vector<Mesh::Corner> corners;
    std::vector<uint16_t> indices;

    // A ring of one colour below and another above.
    void Ring(float low, const Color& lowColor, float high, const Color& highColor) {
        const int first = int(corners.size());
        // Goes one step beyond the last sector: the column at 360 degrees repeats the one at 0, so
        // the indices need not wrap around. Each column adds two corners, the lower one first.
        for (int i = 0; i <= SECTORS; ++i) {
            const float across = 360.0f * float(i) / SECTORS;
            Add(At(across, low), lowColor);
            Add(At(across, high), highColor);
            if (i < SECTORS) Connect(first + 2 * i, {0, 1, 3, 0, 3, 2});
        }
    }

    void Peak(const BackdropLook::Peak& peak, const Color& color) {
        const float left = peak.across - peak.width / 2, right = peak.across + peak.width / 2;
        // Its slopes fade out over a hair's breadth, which keeps them smooth.
        const Color gone{color.r, color.g, color.b, 0};
        const int first = int(corners.size());
        Add(At(left, 0), color);
        Add(At(peak.across, peak.height), color);
        Add(At(right, 0), color);
        Add(At(left - SOFT_EDGE, 0), gone);
        Add(At(peak.across, peak.height + SOFT_EDGE), gone);
        Add(At(right + SOFT_EDGE, 0), gone);
        // The first triangle is the solid hill; the next two are the fading strip along the left
        // slope, the last two that along the right one.
        Connect(first, {0, 1, 2, 3, 4, 1, 3, 1, 0, 1, 4, 5, 1, 5, 2});
    }

    // The disc, its smooth edge, and a glow that fades slowly.
    void Disc(const BackdropLook::Disc& disc) {
        constexpr int STEPS = 8;
        std::vector<Step> glow;
        for (int i = 0; i <= STEPS; ++i) {
            const float share = float(i) / STEPS;
            // For a radius of 2.4 and a glow of 0.3 it starts at 2.4 degrees with 0.3, has 0.075
            // at 7.2 and ends at 12 with 0. The square makes it fall quickly near the disc and
            // slowly further out.
            glow.push_back({disc.radius * (1 + 4 * share), disc.glow * (1 - share) * (1 - share)});
        }
        Round(disc, glow, true);
        // Added after the glow, so that the disc lies on top of it.
        Round(disc, {{disc.radius, 1}, {disc.radius + SOFT_EDGE, 0}}, false);
    }

private:
    struct Step {
        float radius;
        float alpha;
    };
    // Within the first step it has one colour, from there on it fades from step to step.
    void Round(const BackdropLook::Disc& disc, const std::vector<Step>& steps, bool additive) {
        constexpr int EDGES = 48;
        const Vec3 centre = At(disc.across, disc.up);
        // Two axes at right angles to the direction of the disc. They need a disc that is not
        // straight up or down, where the cross product has no length.
        const Vec3 right = glm::normalize(glm::cross(Vec3(0, 1, 0), centre)), up = glm::cross(centre, right);
        auto ink = [&](const Step& step) {
            return Ink({disc.color.r, disc.color.g, disc.color.b, disc.color.a * step.alpha}, additive);
        };
        const int first = int(corners.size()), count = int(steps.size());
        Add(centre, ink(steps[0]));
        for (int i = 0; i < EDGES; ++i) {
            const float angle = 6.2831853f * float(i) / EDGES;
            // The corners lie on the plane that touches the dome at the centre; there the tangent
            // gives the distance that is seen under the wanted angle.
            for (const Step& step : steps)
                Add(centre + (right * std::cos(angle) + up * std::sin(angle)) *
                                 std::tan(glm::radians(step.radius)),
                    ink(step));
            // Corner 0 is the centre and each edge follows with `count` corners. The remainder
            // leads the last edge back to the first, which closes the circle.
            const int here = 1 + count * i, next = 1 + count * ((i + 1) % EDGES);
            Connect(first, {0, here, next});
            for (int k = 0; k + 1 < count; ++k)
                Connect(first, {here + k, here + k + 1, next + k + 1, here + k, next + k + 1, next + k});
        }
    }

    // 0 across is +z and 90 is +x; 90 up is +y.
    static Vec3 At(float across, float up) {
        const float a = glm::radians(across), u = glm::radians(up);
        return {std::sin(a) * std::cos(u), std::sin(u), std::cos(a) * std::cos(u)};
    }
    void Add(const Vec3& place, const Ink& ink) { corners.push_back({place, Vec2(0.5f), ink}); }
    void Connect(int first, std::initializer_list<int> steps) {
        // Indices have 16 bits, so a look may use at most 65536 corners. Dusk needs 1120: 500 for
        // its rings, 530 for the disc with its glow and 90 for the hills.
        for (int step : steps) indices.push_back(uint16_t(first + step));
    }
};

}  // namespace

const BackdropLook& BackdropLook::Dusk() {
    // Made at the first call and kept, so the reference stays valid.
    static const BackdropLook dusk = [] {
        BackdropLook look;
        look.sky = {{0, Rgb(0x7A6A94)},  {4, Rgb(0x675F8E)},  {10, Rgb(0x4E5080)},
                    {18, Rgb(0x35406F)}, {40, Rgb(0x202C54)}, {90, Rgb(0x141B38)}};
        look.ground = {{0, Rgb(0x4F7B5C)},  {4, Rgb(0x456F55)},  {12, Rgb(0x38604B)},
                       {25, Rgb(0x2B4C40)}, {50, Rgb(0x22403A)}, {90, Rgb(0x1C3633)}};
        look.discs = {{14, 7.3f, 2.4f, Rgb(0xEFDCB4), 0.3f}};
        look.ranges = {{Rgb(0x5B5A87),
                        {{-46, 24, 4},
                         {-30, 20, 5.2f},
                         {-14, 22, 3.6f},
                         {1, 20, 4.4f},
                         {15, 22, 3.4f},
                         {34, 24, 5},
                         {50, 20, 4}}},
                       {Rgb(0x454E79),
                        {{-52, 22, 5},
                         {-36, 20, 4},
                         {-20.5f, 14, 5},
                         {-7.3f, 15, 5.8f},
                         {7.7f, 16, 4.6f},
                         {21.5f, 14, 3.8f},
                         {36, 20, 5},
                         {52, 18, 4}}}};
        return look;
    }();
    return dusk;
}

void Backdrop::Build() {
    // A look that was set wins over the name. The name is not looked up again while a dome exists,
    // even if Dusk had to stand in.
    if (!look_) look_ = Named(look.name);
    const BackdropLook& shown = look_ ? *look_ : BackdropLook::Dusk();
    Dome dome;
    // The order of adding is the order of painting: discs over the sky, hills over the discs,
    // ground last. Each pair of neighbouring tones gives one ring, so fewer than two give none.
    for (size_t i = 1; i < shown.sky.size(); ++i)
        dome.Ring(shown.sky[i - 1].angle, shown.sky[i - 1].color, shown.sky[i].angle, shown.sky[i].color);
    for (const BackdropLook::Disc& disc : shown.discs) dome.Disc(disc);
    for (const BackdropLook::Range& range : shown.ranges)
        for (const BackdropLook::Peak& peak : range.peaks) dome.Peak(peak, range.color);
    for (size_t i = 1; i < shown.ground.size(); ++i)
        dome.Ring(-shown.ground[i].angle, shown.ground[i].color, -shown.ground[i - 1].angle,
                  shown.ground[i - 1].color);
    dome_ = std::move(dome.corners);
    indices_ = std::move(dome.indices);
}

void Backdrop::Paint(Mesh& mesh, const Eye& eye) {
    if (eye.flat) return;
    if (dome_.empty()) Build();
    // The whole dome is tilted towards the eye, so that its horizon stays a straight line, and follows its
    // looking up and down.
    Vec3 side(eye.right.x, 0, eye.right.z);
    // If the eye's right points straight up or down, nothing is left to normalize and +x serves
    // instead.
    side = glm::length(side) > 1e-4f ? glm::normalize(side) : Vec3(1, 0, 0);
    // Looking 30 degrees down with a horizon of 10 tilts the dome by 20, which leaves the horizon
    // 10 degrees above the middle. The clamp keeps a rounding error from giving asin a value
    // outside its range.
    const float tilt = -std::asin(std::clamp(eye.forward.y, -1.0f, 1.0f)) - glm::radians(horizon);
    const glm::mat3 turn =
        glm::mat3_cast(glm::angleAxis(tilt, side) * Owner().WorldRotation()) * (eye.far * 0.5f);
    // Most cameras stand still.
    if (placed_.size() != dome_.size() || turn != turn_ || eye.place != centre_) {
        turn_ = turn;
        centre_ = eye.place;
        placed_ = dome_;
        for (Mesh::Corner& corner : placed_) corner.place = centre_ + turn * corner.place;
    }
    mesh.AddTriangles(Texture::White(), placed_, indices_);
}
