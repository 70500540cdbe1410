#pragma once

#include <cstddef>
#include <string_view>
#include <vector>

namespace vellicor::tools {

constexpr int SampleRate = 44100;

// One way in which a struck thing rings: its pitch over the lowest one, its share and how long it lasts.
struct Partial {
    double Ratio;
    double Level;
    double Seconds;
};

// A struck instrument: a few fading tones and the knock of the mallet.
struct Instrument {
    std::vector<Partial> Partials;
    double Knock = 0;
    double KnockPitch = 1000;
    double KnockSeconds = 0.01;
};

extern const Instrument Marimba;
extern const Instrument Kalimba;
extern const Instrument Wood;
extern const Instrument Glass;

// The pitch of a note such as "c5" or "a4".
double Pitch(std::string_view note);

// A stereo recording that sounds are laid into.
class Recording {
public:
    explicit Recording(double seconds);

    void Strike(const Instrument& instrument, double at, double pitch, double gain, double pan = 0);
    // The notes of a line of text, one a step: "c5 . e5 g4"; a dot rests, "c5+e5" sounds together.
    void Play(const Instrument& instrument, double at, double step, std::string_view notes, double gain,
              double pan = 0);
    // A soft chord that swells and fades.
    void Pad(double at, double seconds, std::string_view notes, double gain);
    // A breath of air whose colour slides from one pitch to another.
    void Breeze(double at, double seconds, double fromPitch, double toPitch, double gain, double narrowness = 4);
    // A tone that slides: drops, bubbles, a dull "no".
    void Slide(double at, double seconds, double fromPitch, double toPitch, double gain);

    void Room(double share);
    // Scales to the peak given in decibels below full, and fades out the end.
    void Finish(double peak);

    std::size_t Length() const { return _left.size(); }
    const std::vector<float>& Left() const { return _left; }
    const std::vector<float>& Right() const { return _right; }

private:
    void Add(std::size_t index, double value, double pan);

    std::vector<float> _left;
    std::vector<float> _right;
};

}  // namespace vellicor::tools
