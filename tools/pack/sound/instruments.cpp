/*
 * Holds a fixed table of instruments, each described by its partials and a few settings, and finds
 * one by name. The partials are written out for most; Strings computes those of the harp and the
 * bass from the place where the string is plucked, and Together makes those of the strings fuller
 * by tripling each partial. The table is built during the first call of FindInstrument and not
 * changed after that, so all callers share the same entries.
 */
#include "tools/pack/sound/instruments.h"

#include <cmath>
#include <map>
#include <numbers>

namespace {

using Partials = std::vector<Instrument::Partial>;

// Two strings, 5 cents apart and slightly stiff, plucked at a part of their length. The higher `dullness` is,
// the fewer high tones they have.
Partials Strings(float pluckedAt, float dullness, float fading) {
    constexpr int COUNT = 12;
    // APART shifts one string down and the other up by about 2.5 cents each, which makes the 5
    // cents between them.
    constexpr float STIFFNESS = 0.00022f, APART = 1.00145f;
    Partials partials;
    for (int n = 1; n <= COUNT; ++n) {
        // Stiffness pushes high tones above whole multiples: tone 1 lies at about 1.0001, tone 12
        // at about 12.19 instead of 12.
        const float number = float(n), ratio = number * std::sqrt(1 + STIFFNESS * number * number);
        // A tone is weak when the string is plucked near one of its points of rest. Plucked at 0.5
        // it would lose all even tones; at 0.37, tone 8 is nearly silent, as 8 * 0.37 = 2.96 is
        // close to a whole number.
        const float level =
            std::abs(std::sin(std::numbers::pi_v<float> * number * pluckedAt)) / std::pow(number, dullness);
        // The first string is a little louder and has the lower fading value. With `fading` 0.3
        // that value grows from 1 for tone 1 to 4.3 for tone 12, and from 1.1 to 4.4 on the other
        // string.
        partials.push_back({ratio / APART, 0.55f * level, 1 + fading * (number - 1)});
        partials.push_back({ratio * APART, 0.45f * level, 1.1f + fading * (number - 1)});
    }
    return partials;
}

// Several players who are never quite together.
Partials Together(const Partials& one, float apart) {
    // The three sides are spaced unevenly, so each pair of players differs by another amount. With
    // `apart` 0.0024 the ratio 1 becomes 0.9976, 1.0003 and 1.0022. Each copy has half the level,
    // so three together add up to 1.5 times the original.
    Partials all;
    for (const Instrument::Partial& partial : one)
        for (float side : {-1.0f, 0.13f, 0.9f})
            all.push_back({partial.ratio * (1 + side * apart), partial.level * 0.5f, partial.fading});
    return all;
}

}  // namespace

// Answers null for an unknown name. Otherwise the pointer leads into the static table and stays
// good until the program ends; the caller does not own it.
const Instrument* FindInstrument(std::string_view name) {
    // The language builds a local static once, even when several threads come here first at the
    // same time. Settings that an entry leaves out keep the defaults of Instrument, and those it
    // names must follow the order in which Instrument declares them. The keys are views of
    // literals, which live as long as the program. Entries with decay 0 have only partials of
    // fading 1, or none at all.
    static const std::map<std::string_view, Instrument> instruments = {
        {"harp",
         {.partials = Strings(0.37f, 1.1f, 0.3f),
          .decay = 0.95f,
          .release = 0.45f,
          .touch = 0.24f,
          .body = 0.5f}},
        {"box",
         {.partials = {{1, 1, 1}, {2.0f, 0.16f, 1.5f}, {3, 0.2f, 2.6f}, {6.27f, 0.2f, 5}, {9.1f, 0.07f, 9}},
          .attack = 0.001f,
          .decay = 0.8f,
          .release = 0.6f,
          .touch = 0.22f,
          .touchPitch = 5200,
          .body = 0.25f}},
        {"bell",
         {.partials =
              {{1, 1, 1}, {2.01f, 0.5f, 1.4f}, {2.76f, 0.35f, 2.2f}, {5.4f, 0.18f, 4}, {8.9f, 0.08f, 8}},
          .attack = 0.002f,
          .decay = 1.2f,
          .release = 0.7f,
          .touch = 0.12f,
          .touchPitch = 4800}},
        {"marimba",
         {.partials = {{1, 1, 1}, {3.93f, 0.34f, 3.2f}, {9.2f, 0.14f, 6}, {16.2f, 0.05f, 9}},
          .attack = 0.001f,
          .decay = 0.26f,
          .release = 0.2f,
          .touch = 0.3f,
          .touchPitch = 2200,
          .body = 0.35f}},
        {"flute",
         {.partials = {{1, 1, 1},
                       {2, 0.4f, 1},
                       {3, 0.26f, 1},
                       {4, 0.13f, 1},
                       {5, 0.08f, 1},
                       {6, 0.05f, 1},
                       {7, 0.03f, 1}},
          .attack = 0.055f,
          .decay = 0,
          .release = 0.09f,
          .vibrato = 0.13f,
          .touch = 0.22f,
          .touchPitch = 3200}},
        {"strings",
         {.partials = Together({{1, 0.8f, 1},
                                {2, 0.5f, 1},
                                {3, 0.36f, 1},
                                {4, 0.22f, 1},
                                {5, 0.17f, 1},
                                {6, 0.1f, 1},
                                {7, 0.07f, 1},
                                {8, 0.05f, 1}},
                               0.0024f),
          .attack = 0.26f,
          .decay = 0,
          .release = 0.3f,
          .vibrato = 0.08f,
          .body = 0.5f}},
        {"horn",
         {.partials = {{1, 1, 1},
                       {2, 0.75f, 1},
                       {3, 0.52f, 1},
                       {4, 0.34f, 1},
                       {5, 0.2f, 1},
                       {6, 0.12f, 1},
                       {7, 0.07f, 1},
                       {8, 0.04f, 1}},
          .attack = 0.035f,
          .decay = 0,
          .release = 0.1f,
          .vibrato = 0.06f,
          .touch = 0.08f,
          .touchPitch = 1600}},
        {"bass",
         {.partials = Strings(0.28f, 1.15f, 0.5f),
          .attack = 0.005f,
          .decay = 0.7f,
          .release = 0.1f,
          .touch = 0.1f,
          .touchPitch = 1500,
          .body = 0.6f}},
        {"tone", {.partials = {{1, 1, 1}}, .attack = 0.005f, .decay = 0, .release = 0.04f}},
        {"wood",
         {.partials = {{1, 2, 1}, {2.57f, 1.5f, 1.2f}, {4.9f, 0.9f, 1.5f}, {7.1f, 0.5f, 2}},
          .attack = 0.0007f,
          .decay = 0.012f,
          .release = 0.012f,
          .touch = 0.8f,
          .touchPitch = 3000}},
        {"paper",
         {.partials = {},
          .attack = 0.003f,
          .decay = 0,
          .release = 0.02f,
          .noise = 3,
          .noiseWidth = 0.7f,
          .grains = true}},
        {"kick",
         {.partials = {{1, 1, 1}, {2, 0.2f, 2.5f}},
          .attack = 0.001f,
          .decay = 0.14f,
          .release = 0.08f,
          .touch = 0.2f,
          .touchPitch = 1900,
          .drop = 22,
          .dropTime = 0.022f}},
        {"drum",
         {.partials = {{1, 1, 1}, {1.59f, 0.5f, 1.7f}, {2.3f, 0.3f, 2.5f}, {3.6f, 0.15f, 4}},
          .attack = 0.001f,
          .decay = 0.2f,
          .release = 0.16f,
          .noise = 0.12f,
          .noiseWidth = 1,
          .touch = 0.3f,
          .touchPitch = 2400,
          .drop = 5,
          .dropTime = 0.04f}},
        {"snap",
         {.partials = {{1, 0.35f, 2}},
          .attack = 0.001f,
          .decay = 0.07f,
          .release = 0.06f,
          .noise = 3,
          .noiseWidth = 1}},
        {"shaker",
         {.partials = {},
          .attack = 0.012f,
          .decay = 0.035f,
          .release = 0.03f,
          .noise = 5,
          .noiseWidth = 0.8f}},
        {"wind",
         {.partials = {}, .attack = 0.08f, .decay = 0, .release = 0.12f, .noise = 1, .noiseWidth = 0.35f}},
    };
    auto found = instruments.find(name);
    return found == instruments.end() ? nullptr : &found->second;
}
