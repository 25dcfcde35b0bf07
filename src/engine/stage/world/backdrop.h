#pragma once

#include <string>
#include <vector>

#include "engine/assets/text_name.h"
#include "engine/maths.h"
#include "engine/stage/model/visual.h"

// What lies behind everything, described in degrees around the one who looks: 0 across is where the world's
// +z points, 0 up is the horizon.
struct BackdropLook {
    struct Tone {
        float angle = 0;  // above the horizon, or below it for the ground
        Color color;
        FIELDS(Tone, angle, color)
    };
    struct Peak {
        float across = 0;
        float width = 20;
        float height = 5;
        FIELDS(Peak, across, width, height)
    };
    struct Range {
        Color color;
        std::vector<Peak> peaks;
        FIELDS(Range, color, peaks)
    };
    struct Disc {
        float across = 0;
        float up = 10;
        float radius = 3;
        Color color;
        float glow = 0.25f;
        FIELDS(Disc, across, up, radius, color, glow)
    };

    std::vector<Tone> sky;
    std::vector<Tone> ground;
    std::vector<Disc> discs;    // moon and sun
    std::vector<Range> ranges;  // hills, the farthest first

    // An evening between warm and cold; what is seen where a scene says nothing.
    static const BackdropLook& Dusk();
    FIELDS(BackdropLook, sky, ground, discs, ranges)
};

// Sky, hills and ground to the horizon. `look` names a text asset with a BackdropLook. A stage is seen from
// above and yet ends in front of a sky: the horizon stays `horizon` degrees above the middle of the picture,
// wherever the camera looks. Turning the object turns what is seen.
class Backdrop : public Visual {
public:
    void SetLook(std::shared_ptr<const BackdropLook> look) {
        look_ = std::move(look);
        dome_.clear();
        placed_.clear();
    }

    Pass GetPass() const override { return Pass::Backdrop; }
    void Paint(Mesh& mesh, const Eye& eye) override;

private:
    void Build();

    TextName look;
    float horizon = 0;
    std::shared_ptr<const BackdropLook> look_;
    // On a dome of radius 1, and where that stands in the world.
    std::vector<Mesh::Corner> dome_;
    std::vector<Mesh::Corner> placed_;
    glm::mat3 turn_{0};
    Vec3 centre_{0};
    std::vector<uint16_t> indices_;

public:
    FIELDS_OF(Backdrop, Visual, look, horizon)
};
