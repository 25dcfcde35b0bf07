#pragma once

#include <vector>

#include "engine/stage/camera/image_effect.h"

// Bright things in a camera's picture send out long streaks of light to both sides.
class SciFiFlare : public ImageEffect {
public:
    // The widths to which a picture is halved step by step until nothing is left to spread.
    static std::vector<int> Levels(int width);

    void Apply(Gpu& gpu, const TextureRef& source, const TextureRef& target) override;

    float _intensity = 0.3f;
    float _threshold = 1;  // brightness from which on it flares
    int _mode = 5;         // of the sizes that it works in; 5: as fine as the picture
    int _xIntense = 0, _yIntense = 0;
    float _length = 1;
    Color _color{0.55f, 0.55f, 1, 1};

private:
    TextureRef Working(int width, int height);

    int scaleWidth_ = 0, scaleHeight_ = 0;  // of the last one
    std::vector<TextureRef> working_;       // kept for the next picture
    size_t used_ = 0;

public:
    FIELDS(SciFiFlare, _intensity, _threshold, _mode, _xIntense, _yIntense, _length, _color)
};

// What sliders and buttons of a layout change on a flare.
class flareController : public Component {
public:
    void Intensity(float value) { Set(&SciFiFlare::_intensity, value); }
    void Length(float value) { Set(&SciFiFlare::_length, value); }
    void Xintense(float value) { Set(&SciFiFlare::_xIntense, static_cast<int>(value)); }
    void Yintense(float value) { Set(&SciFiFlare::_yIntense, static_cast<int>(value)); }
    void Modes(float mode) { Set(&SciFiFlare::_mode, static_cast<int>(mode) + 1); }
    // 1 blue, 2 red, 3 green, 4 white.
    void Colors(float color);

private:
    template <class Value>
    void Set(Value SciFiFlare::* field, Value value) {
        if (_sciFiFlare) _sciFiFlare.get()->*field = value;
    }

    Ref<SciFiFlare> _sciFiFlare;

    FIELDS(flareController, _sciFiFlare)
    ACTIONS(flareController, Intensity, Length, Xintense, Yintense, Modes, Colors)
};
