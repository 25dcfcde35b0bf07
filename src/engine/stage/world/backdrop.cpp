#include "engine/stage/world/backdrop.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/assets/loaded_bundles.h"
#include "engine/assets/named_assets.h"
#include "engine/record/json.h"

COMPONENT(Backdrop)

namespace {

constexpr int SECTORS = 24;
constexpr float SOFT_EDGE = 0.12f;  // degrees

Color Rgb(uint32_t rgb, float alpha = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}

std::shared_ptr<const BackdropLook> Named(std::string_view name) {
    static NamedAssets<const BackdropLook> known("Backdrop");
    return known.Find(name, [&](std::string& error) -> std::shared_ptr<const BackdropLook> {
        BundleRef bundle = LoadedBundles::Holding(BundlePart::Text, name);
        auto text = bundle ? bundle->ReadText(name) : std::nullopt;
        auto read = std::make_shared<BackdropLook>();
        return text && ReadJson(*text, *read, &error) ? read : nullptr;
    });
}

// Puts points given in degrees far away around the eye.
class Dome {
public:
    Dome(Mesh& mesh, const Eye& eye, float horizon) : mesh_(mesh), eye_(eye), radius_(eye.far * 0.5f) {
        // The whole dome is tilted towards the eye, so that its horizon stays a straight line.
        Vec3 side(eye.right.x, 0, eye.right.z);
        side = glm::length(side) > 1e-4f ? glm::normalize(side) : Vec3(1, 0, 0);
        tilt_ = glm::angleAxis(glm::radians(horizon), side);
    }

    Vec3 At(float across, float up) const {
        const float a = glm::radians(across), u = glm::radians(up);
        return eye_.place +
               tilt_ * Vec3(std::sin(a) * std::cos(u), std::sin(u), std::cos(a) * std::cos(u)) * radius_;
    }

    // A ring of one colour below and another above.
    void Ring(float low, const Color& lowColor, float high, const Color& highColor) {
        corners_.clear();
        indices_.clear();
        for (int i = 0; i <= SECTORS; ++i) {
            const float across = 360.0f * float(i) / SECTORS;
            corners_.push_back({At(across, low), Vec2(0.5f), lowColor});
            corners_.push_back({At(across, high), Vec2(0.5f), highColor});
            const auto first = uint16_t(2 * i);
            if (i < SECTORS)
                for (int step : {0, 1, 3, 0, 3, 2}) indices_.push_back(uint16_t(first + step));
        }
        mesh_.AddTriangles(Texture::White(), corners_, indices_);
    }

    void Peak(const BackdropLook::Peak& peak, const Color& color) {
        const float left = peak.across - peak.width / 2, right = peak.across + peak.width / 2;
        Color gone = color;
        gone.a = 0;
        // Its slopes fade out over a hair's breadth, which keeps them smooth.
        const Mesh::Corner corners[] = {
            {At(left, 0), Vec2(0.5f), color},
            {At(peak.across, peak.height), Vec2(0.5f), color},
            {At(right, 0), Vec2(0.5f), color},
            {At(left - SOFT_EDGE, 0), Vec2(0.5f), gone},
            {At(peak.across, peak.height + SOFT_EDGE), Vec2(0.5f), gone},
            {At(right + SOFT_EDGE, 0), Vec2(0.5f), gone},
        };
        static constexpr uint16_t INDICES[] = {0, 1, 2, 3, 4, 1, 3, 1, 0, 1, 4, 5, 1, 5, 2};
        mesh_.AddTriangles(Texture::White(), corners, INDICES);
    }

    void Disc(const BackdropLook::Disc& disc) {
        // From the middle outwards: the disc, its smooth edge, and a glow that fades slowly.
        const auto ring = [&](float radius, float alpha, bool additive) {
            Color color = disc.color;
            color.a *= alpha;
            return Step{std::tan(glm::radians(radius)) * radius_, Ink(color, additive)};
        };
        std::vector<Step> glow;
        constexpr int STEPS = 8;
        for (int i = 0; i <= STEPS; ++i) {
            const float share = float(i) / STEPS;
            glow.push_back(ring(disc.radius * (1 + 4 * share), disc.glow * (1 - share) * (1 - share), true));
        }
        const Vec3 centre = At(disc.across, disc.up);
        Round(centre, glow);
        Round(centre, {ring(disc.radius, 1, false), ring(disc.radius + SOFT_EDGE, 0, false)});
    }

private:
    struct Step {
        float radius;
        Ink ink;
    };
    // A disc whose colours change from step to step; within the first step it has one.
    void Round(const Vec3& centre, const std::vector<Step>& steps) {
        constexpr int EDGES = 48;
        const Vec3 away = glm::normalize(centre - eye_.place);
        const Vec3 right = glm::normalize(glm::cross(Vec3(0, 1, 0), away)), up = glm::cross(away, right);
        corners_.assign(1, {centre, Vec2(0.5f), steps[0].ink});
        indices_.clear();
        const int count = int(steps.size());
        for (int i = 0; i < EDGES; ++i) {
            const float angle = 6.2831853f * float(i) / EDGES;
            const Vec3 way = right * std::cos(angle) + up * std::sin(angle);
            for (const Step& step : steps)
                corners_.push_back({centre + way * step.radius, Vec2(0.5f), step.ink});
            const int here = 1 + count * i, next = 1 + count * ((i + 1) % EDGES);
            for (int corner : {0, here, next}) indices_.push_back(uint16_t(corner));
            for (int k = 0; k + 1 < count; ++k)
                for (int corner : {here + k, here + k + 1, next + k + 1, here + k, next + k + 1, next + k})
                    indices_.push_back(uint16_t(corner));
        }
        mesh_.AddTriangles(Texture::White(), corners_, indices_);
    }

    Mesh& mesh_;
    const Eye& eye_;
    Quat tilt_;
    float radius_;
    std::vector<Mesh::Corner> corners_;
    std::vector<uint16_t> indices_;
};

}  // namespace

const BackdropLook& BackdropLook::Dusk() {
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

void Backdrop::Paint(Mesh& mesh, const Eye& eye) {
    if (eye.flat) return;
    if (!std::exchange(searched_, true) && !look_) look_ = Named(look.name);
    const BackdropLook& shown = look_ ? *look_ : BackdropLook::Dusk();
    Dome dome(mesh, eye, horizon);
    for (size_t i = 1; i < shown.sky.size(); ++i)
        dome.Ring(shown.sky[i - 1].angle, shown.sky[i - 1].color, shown.sky[i].angle, shown.sky[i].color);
    for (const BackdropLook::Disc& disc : shown.discs) dome.Disc(disc);
    for (const BackdropLook::Range& range : shown.ranges)
        for (const BackdropLook::Peak& peak : range.peaks) dome.Peak(peak, range.color);
    for (size_t i = 1; i < shown.ground.size(); ++i)
        dome.Ring(-shown.ground[i].angle, shown.ground[i].color, -shown.ground[i - 1].angle,
                  shown.ground[i - 1].color);
}
