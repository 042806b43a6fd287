#pragma once

#include <array>
#include <string_view>

namespace content {

struct Partial
{
    float ratio = 0; ///< To the note's frequency.
    float level = 0;
    float fade = 0; ///< Seconds in which it sinks to about a third, at middle C; 0 holds it as long as the note.
};

/// A few sine waves and some coloured air: too little to ever sound harsh. A tablet's loudspeaker gives nothing below
/// 300 Hz, so what plays low needs overtones to be heard at all.
struct Instrument
{
    std::string_view name;
    std::array<Partial, 5> partials;
    float attack = 0.003f;
    float release = 0;   ///< Seconds to silence after the note's end; 0 lets it ring out.
    float bend = 0;      ///< Semitones off at the start, gone after a few hundredths of a second.
    float vibrato = 0;   ///< In semitones.
    Partial air;         ///< Noise in a band around that multiple of the note.
    bool swells = false; ///< Rises and falls over the note's length.
};

constexpr Instrument kInstruments[] = {
    {.name = "bell", .partials = {{{1, 1, 1.1f}, {2, .3f, .6f}, {2.76f, .16f, .3f}, {5.4f, .05f, .12f}}}},
    {.name = "musicbox", .partials = {{{1, 1, .7f}, {2, .12f, .4f}, {4, .14f, .14f}, {6.27f, .05f, .04f}}}},
    {.name = "marimba", .partials = {{{1, 1, .26f}, {4, .28f, .06f}, {9.9f, .05f, .015f}}}},
    {.name = "pluck", .partials = {{{1, .8f, .55f}, {2, .4f, .3f}, {3, .22f, .17f}, {4, .1f, .1f}, {5, .05f, .06f}}}},
    {.name = "bass",
     .partials = {{{1, .9f, .6f}, {2, .6f, .4f}, {3, .4f, .28f}, {4, .22f, .18f}, {6, .1f, .08f}}},
     .attack = .01f,
     .release = .15f},
    {.name = "flute",
     .partials = {{{1, .6f}, {2, .12f}, {3, .04f}}},
     .attack = .05f,
     .release = .12f,
     .vibrato = .12f,
     .air = {2, .03f}},
    {.name = "reed",
     .partials = {{{1, .5f}, {2, .38f}, {3, .26f}, {4.01f, .14f}, {5, .07f}}},
     .attack = .03f,
     .release = .08f,
     .vibrato = .07f},
    {.name = "pad",
     .partials = {{{1, .2f}, {1.004f, .1f}, {1.995f, .06f}, {2.003f, .04f}, {3.002f, .02f}}},
     .attack = .6f,
     .release = 1},
    {.name = "boing", .partials = {{{1, 1, .22f}, {2, .25f, .14f}, {3, .12f, .1f}}}, .bend = -7, .vibrato = 1.5f},
    {.name = "pop", .partials = {{{1, 1, .045f}, {2, .1f, .02f}}}, .bend = -12},
    {.name = "wood", .partials = {{{1, 1, .035f}, {2.4f, .4f, .018f}}}, .attack = .001f, .air = {3, .2f, .008f}},
    {.name = "drum",
     .partials = {{{1, 1, .08f}, {1.6f, .3f, .05f}, {4.2f, .35f, .035f}}},
     .bend = 12,
     .air = {7, .9f, .03f}},
    {.name = "shaker", .attack = .012f, .air = {8, .35f, .04f}},
    {.name = "whoosh", .release = .01f, .air = {1, 1}, .swells = true},
};

} // namespace content
