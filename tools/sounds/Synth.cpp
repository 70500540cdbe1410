/*
 * Synthesizes stereo sound by adding samples into two float channels. Strike, Pad, Breeze and
 * Slide compute one layer each and pass it to Add, which places it between the ears; Play turns a
 * line of text into Strikes. Room then works on all that has been added so far, and Finish sets
 * the level and fades the end, so they belong last and in that order. Nothing depends on a clock
 * or a random device, so the same calls give the same sound.
 */
#include "Synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <stdexcept>
#include <string>

namespace vellicor::tools {

namespace {

constexpr double Turn = 2 * std::numbers::pi;

// The same noise on every machine and in every build.
class Noise {
public:
    double Next() {
        _state = _state * 1664525u + 1013904223u;
        // The state wraps at 2^32, and dividing by 2^31 gives 0 up to 2, so the result lies from
        // -1 up to, but not including, 1.
        return static_cast<double>(_state) / 2147483648.0 - 1;
    }

private:
    std::uint32_t _state = 20;
};

// Lets through what lies around a pitch.
class Band {
public:
    double Pass(double input, double pitch, double narrowness) {
        // A state-variable filter keeps its two sums between calls, so the pitch may change with
        // each sample, as Breeze needs. The cap on the pitch holds f below about 0.93, since large
        // steps would make the feedback unstable. The band must use the new value of the low sum,
        // and narrowness must not be zero.
        const double f = 2 * std::sin(std::numbers::pi * std::min(pitch, SampleRate / 6.5) / SampleRate);
        _low += f * _band;
        _band += f * (input - _low - _band / narrowness);
        return _band;
    }

private:
    double _low = 0;
    double _band = 0;
};

// An echo that darkens with each return.
class Echo {
public:
    explicit Echo(std::size_t delay) : _line(delay) {}
    float Pass(float input) {
        // The slot is read before it is overwritten, so the output is exactly as old as the line
        // is long. The delay must not be zero.
        const float output = _line[_at];
        _dark += 0.35f * (output - _dark);
        // Each return is first smoothed, which dulls its high tones, and then scaled by 0.78, so
        // the feedback dies away.
        _line[_at] = input + _dark * 0.78f;
        _at = (_at + 1) % _line.size();
        return output;
    }

private:
    std::vector<float> _line;
    std::size_t _at = 0;
    float _dark = 0;
};

// Blurs echoes into one another, without colouring them.
class Diffuser {
public:
    explicit Diffuser(std::size_t delay) : _line(delay) {}
    float Pass(float input) {
        const float held = _line[_at];
        const float inside = input + held * 0.6f;
        _line[_at] = inside;
        _at = (_at + 1) % _line.size();
        // Taking back 0.6 of what was stored, after feeding 0.6 of the old value in, makes this an
        // all-pass filter: it shifts tones in time but keeps their strength. The two factors must
        // stay equal.
        return held - inside * 0.6f;
    }

private:
    std::vector<float> _line;
    std::size_t _at = 0;
};

// A small room with soft walls; `spread` makes the two ears hear different walls.
void AddRoom(std::vector<float>& channel, std::size_t spread, float share) {
    std::vector<Echo> echoes;
    // The delays are all different, so that the repeats do not pile up on one rhythm.
    for (const std::size_t delay : {1093u, 1171u, 1283u, 1361u, 1429u, 1511u, 1579u, 1657u})
        echoes.emplace_back(delay + spread);
    std::vector<Diffuser> diffusers;
    for (const std::size_t delay : {601u, 463u, 347u, 211u}) diffusers.emplace_back(delay + spread);
    float soft = 0;
    for (float& value : channel) {
        // Dulls the input before it reaches the walls; the dry sound in the channel stays bright.
        soft += 0.4f * (value - soft);
        float wet = 0;
        // The echoes run side by side and are summed, whereas the diffusers run one after another
        // on that sum.
        for (Echo& echo : echoes) wet += echo.Pass(soft);
        for (Diffuser& diffuser : diffusers) wet = diffuser.Pass(wet);
        value += wet * share / 4;
    }
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (std::size_t from = 0; from <= text.size();) {
        const std::size_t to = std::min(text.find(separator, from), text.size());
        // Empty parts are dropped, so double separators do no harm, and an empty text gives an
        // empty list.
        if (to > from) parts.push_back(text.substr(from, to - from));
        from = to + 1;
    }
    return parts;
}

}  // namespace

const Instrument Marimba{{{1, 1, 0.34}, {3.93, 0.13, 0.07}, {9.4, 0.02, 0.02}}, 0.1, 700, 0.007};
const Instrument Kalimba{{{1, 1, 0.7}, {2.01, 0.12, 0.4}, {5.4, 0.03, 0.06}}, 0.04, 1500, 0.004};
const Instrument Wood{{{1, 1, 0.032}, {1.62, 0.55, 0.022}, {2.57, 0.3, 0.014}}, 0.8, 1300, 0.006};
const Instrument Glass{{{1, 1, 0.5}, {2.76, 0.2, 0.22}, {5.4, 0.08, 0.1}}, 0.03, 3000, 0.003};

double Pitch(std::string_view note) {
    // Semitones above c for the letters a to g, in that order. There are no sharps or flats.
    constexpr std::array<int, 7> steps{9, 11, 0, 2, 4, 5, 7};
    if (note.size() != 2 || note[0] < 'a' || note[0] > 'g' || note[1] < '0' || note[1] > '8')
        throw std::invalid_argument("no such note: " + std::string(note));
    // Counts semitones from a4, which is 0 and gives 440. For c5 it is 0 + 12 - 9 = 3, or about
    // 523.25.
    const int key = steps[static_cast<std::size_t>(note[0] - 'a')] + 12 * (note[1] - '0' - 4) - 9;
    return 440 * std::pow(2.0, key / 12.0);
}

// The right channel takes its size from the left, so _left must be declared before _right.
Recording::Recording(double seconds) : _left(static_cast<std::size_t>(seconds * SampleRate)), _right(_left.size()) {}

void Recording::Add(std::size_t index, double value, double pan) {
    // What runs past the end is cut off silently, so a layer may ring longer than the recording.
    if (index >= _left.size()) return;
    // The squares of the two shares add up to 1, so moving a sound keeps its loudness; in the
    // middle each ear gets about 0.707. The pan must stay from -1 to 1, or a root goes negative.
    _left[index] += static_cast<float>(value * std::sqrt((1 - pan) / 2));
    _right[index] += static_cast<float>(value * std::sqrt((1 + pan) / 2));
}

void Recording::Strike(const Instrument& instrument, double at, double pitch, double gain, double pan) {
    const auto start = static_cast<std::size_t>(at * SampleRate);
    // High notes die sooner: an octave above c5 the fade is about 0.71 of its length.
    const double stretch = std::sqrt(Pitch("c5") / pitch);
    for (const Partial& partial : instrument.Partials) {
        const double frequency = pitch * partial.Ratio, fade = partial.Seconds * stretch;
        // Partials near half the sample rate are left out, because beyond it they would fold back
        // as false tones.
        if (frequency > SampleRate * 0.4) continue;
        // After seven fades less than a thousandth is left, so stopping there makes no click.
        const auto length = static_cast<std::size_t>(fade * 7 * SampleRate);
        for (std::size_t i = 0; i < length; ++i) {
            const double t = static_cast<double>(i) / SampleRate;
            const double attack = 1 - std::exp(-t / 0.0012);
            Add(start + i, gain * partial.Level * attack * std::exp(-t / fade) * std::sin(Turn * frequency * t), pan);
        }
    }
    // The knock keeps the instrument's own pitch whatever the note, and the noise starts afresh,
    // so repeated strikes match.
    Noise noise;
    Band band;
    const auto length = static_cast<std::size_t>(instrument.KnockSeconds * 8 * SampleRate);
    for (std::size_t i = 0; i < length; ++i) {
        const double t = static_cast<double>(i) / SampleRate;
        const double loudness = gain * instrument.Knock * std::exp(-t / instrument.KnockSeconds);
        Add(start + i, loudness * band.Pass(noise.Next(), instrument.KnockPitch, 1.5), pan);
    }
}

void Recording::Play(const Instrument& instrument, double at, double step, std::string_view notes, double gain,
                     double pan) {
    int index = 0;
    for (std::string_view together : Split(notes, ' ')) {
        // A hand never strikes twice alike.
        const double touch = 1 + 0.12 * std::sin(index * 2.4), late = 0.004 * (1 + std::sin(index * 1.7));
        for (std::string_view note : Split(together, '+'))
            if (note != ".") Strike(instrument, at + index * step + late, Pitch(note), gain * touch, pan);
        ++index;
    }
}

void Recording::Pad(double at, double seconds, std::string_view notes, double gain) {
    const auto start = static_cast<std::size_t>(at * SampleRate);
    const auto length = static_cast<std::size_t>(seconds * SampleRate);
    for (std::string_view note : Split(notes, ' '))
        for (const double side : {-1.0, 1.0}) {
            // Each note sounds twice, a little flat on the left and a little sharp on the right,
            // which makes it shimmer: a4 beats about 1.1 times a second.
            const double frequency = Pitch(note) * (1 + side * 0.0013);
            for (std::size_t i = 0; i < length; ++i) {
                const double t = static_cast<double>(i) / SampleRate, part = t / seconds;
                const double swell = std::pow(std::sin(std::numbers::pi * part), 1.5);
                const double phase = Turn * frequency * t;
                const double tone = std::sin(phase) + 0.22 * std::sin(2 * phase) + 0.06 * std::sin(3 * phase);
                Add(start + i, gain * swell * tone, side * 0.5);
            }
        }
}

void Recording::Breeze(double at, double seconds, double fromPitch, double toPitch, double gain, double narrowness) {
    const auto start = static_cast<std::size_t>(at * SampleRate);
    const auto length = static_cast<std::size_t>(seconds * SampleRate);
    Noise noise;
    Band band;
    for (std::size_t i = 0; i < length; ++i) {
        const double part = static_cast<double>(i) / static_cast<double>(length);
        // The pitch moves by equal ratios, as the ear hears it: halfway from 400 to 1600 is 800.
        const double pitch = fromPitch * std::pow(toPitch / fromPitch, part);
        // The power of 0.7 moves the loudest moment forward to about 37 percent of the length.
        // Meanwhile the pan drifts from left to right.
        const double swell = std::pow(std::sin(std::numbers::pi * std::pow(part, 0.7)), 2);
        Add(start + i, gain * swell * band.Pass(noise.Next(), pitch, narrowness), part - 0.5);
    }
}

void Recording::Slide(double at, double seconds, double fromPitch, double toPitch, double gain) {
    const auto start = static_cast<std::size_t>(at * SampleRate);
    const auto length = static_cast<std::size_t>(seconds * SampleRate);
    double phase = 0;
    for (std::size_t i = 0; i < length; ++i) {
        const double part = static_cast<double>(i) / static_cast<double>(length);
        // The phase is summed sample by sample, because multiplying a changing pitch by the time
        // would bend the glide away from its target.
        phase += Turn * fromPitch * std::pow(toPitch / fromPitch, part) / SampleRate;
        // Rises over the first twentieth, which avoids a click, and then falls away to nothing.
        const double shape = std::min(1.0, part * 20) * std::pow(1 - part, 2);
        Add(start + i, gain * shape * (std::sin(phase) + 0.15 * std::sin(2 * phase)), 0);
    }
}

void Recording::Room(double share) {
    AddRoom(_left, 0, static_cast<float>(share));
    // The right ear's delays are 23 samples longer, so the echoes differ and the room sounds wide.
    AddRoom(_right, 23, static_cast<float>(share));
}

void Recording::Finish(double peak) {
    // The tiny start keeps silence from causing a division by zero.
    float highest = 1e-9f;
    for (const auto* channel : {&_left, &_right})
        for (float value : *channel) highest = std::max(highest, std::abs(value));
    // Decibels against a full scale of 1: a peak of -8 becomes about 0.398. One factor serves both
    // channels, so their balance stays.
    const float scale = static_cast<float>(std::pow(10.0, peak / 20)) / highest;
    const std::size_t fade = _left.size() * 2 / 5;
    for (auto* channel : {&_left, &_right})
        for (std::size_t i = 0; i < channel->size(); ++i) {
            // Over the last two fifths this runs from 1 down towards 0, and its square shapes the
            // fade. A recording too short to have a fade is only scaled.
            const float rest =
                static_cast<float>(channel->size() - i) / static_cast<float>(std::max<std::size_t>(fade, 1));
            (*channel)[i] *= fade > 0 && rest < 1 ? scale * rest * rest : scale;
        }
}

}  // namespace vellicor::tools
