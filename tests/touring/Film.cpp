/*
 * Records a running game as numbered PNGs and a text list. Film::Frame looks for sounds at each
 * call, but takes a picture only at every _every-th one, compares it with the one before and hands
 * it to the JumpFinder. That one judges a change only once later pictures have shown that it
 * lasted, so its line stands under an earlier frame number than its neighbours.
 */
#include "tests/touring/Film.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/Scenes.h"
#include "engine/audio/AudioSource.h"

namespace vellicor::tests {

namespace {

constexpr int SquareSide = 8;  // pixels

// Returns the mean colour of each square.
std::vector<Vec3> ReduceToSquares(const Picture& picture) {
    // Only whole squares count: a width of 100 gives 12 of them, and the last 4 columns are
    // ignored.
    const int width = picture.Width / SquareSide, height = picture.Height / SquareSide;
    std::vector<Vec3> places(static_cast<size_t>(width) * height);
    const Picture::Pixel* pixels = picture.Pixels.data();
    for (int y = 0; y < height * SquareSide; ++y) {
        for (int x = 0; x < width * SquareSide; ++x) {
            const Picture::Pixel& pixel = pixels[y * picture.Width + x];
            Vec3& place = places[static_cast<size_t>(y / SquareSide) * width + x / SquareSide];
            place.x += pixel.r, place.y += pixel.g, place.z += pixel.b;
        }
    }
    for (Vec3& place : places) place = place / (SquareSide * SquareSide);
    return places;
}

float ColourDistance(Vec3 a, Vec3 b) {
    return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z);
}

// Returns the mean over all pixels; it is 255 between black and white.
double MeanDifference(const Picture& a, const Picture& b) {
    // The first picture is measured against an empty one, so it is listed as changed by 0.
    if (a.Pixels.size() != b.Pixels.size()) return 0;
    double sum = 0;
    for (size_t i = 0; i < a.Pixels.size(); ++i) {
        const auto &p = a.Pixels[i], &q = b.Pixels[i];
        sum += std::abs(p.r - q.r) + std::abs(p.g - q.g) + std::abs(p.b - q.b);
    }
    return sum / 3 / static_cast<double>(a.Pixels.size());
}

}  // namespace

std::string JumpFinder::Find(const Picture& picture) {
    constexpr int FewestPlaces = 3;
    constexpr float Still = 2, Visible = 12;
    _frames.push_back(ReduceToSquares(picture));
    // Squares are compared by index, so a picture with another number of them starts the row anew.
    if (_frames.front().size() != _frames.back().size()) _frames = {_frames.back()};
    if (_frames.size() < 6) return {};
    int count = 0, x = 0, y = 0;
    const int width = picture.Width / SquareSide, height = picture.Height / SquareSide;
    for (size_t i = 0; i < _frames[0].size(); ++i) {
        auto step = [&](int frame) { return ColourDistance(_frames[frame][i], _frames[frame + 1][i]); };
        // step(2) leads from the third frame to the fourth, and the two steps on either side have
        // to be still. A channel that goes 0, 0, 0, 40, 40, 40 passes; one that fades by 20 a
        // frame already fails at step(0).
        if (step(2) < Visible || step(0) > Still || step(1) > Still || step(3) > Still || step(4) > Still) continue;
        const int place = static_cast<int>(i);
        ++count, x += place % width, y += place / width;
    }
    _frames.erase(_frames.begin());
    if (count < FewestPlaces) return {};
    return fmt::format("{} places around {:.2f},{:.2f}", count, 1.0 * x / count / width, 1.0 * y / count / height);
}

Film::Film(Player& player, const std::filesystem::path& folder, int every)
    : _player(player), _folder(folder), _every(every) {
    std::filesystem::create_directories(_folder);
    _list.open(_folder / "film.txt", std::ios::app);
}

void Film::Frame() {
    ++_frame;
    ListSounds();
    if (_frame % _every != 0) return;
    Picture picture = _player.Look();
    List(_frame, fmt::format("changed {:5.1f}", MeanDifference(picture, _last)));
    // The jump shows first in the fourth of six pictures, two before the newest: with _every at 5,
    // one found at frame 60 is listed under 50.
    if (std::string jump = _jumps.Find(picture); !jump.empty()) List(_frame - 2 * _every, "jump of " + jump);
    picture.SavePng(_folder / fmt::format("{:05}.png", _frame));
    _last = std::move(picture);
}

void Film::Note(const std::string& words) {
    List(_frame, "--- " + words);
}

void Film::List(int frame, const std::string& words) {
    // The seconds hold for 60 frames a second: frame 90 is 1.500s.
    _list << fmt::format("{:05} {:8.3f}s {}\n", frame, frame / 60.0, words);
}

void Film::ListSounds() {
    for (AudioSource* source : App().GetScenes().PersistentRoot()->GetAllInChildren<AudioSource>()) {
        float& before = _positions.try_emplace(source, -1).first->second;
        float now = source->IsPlaying() ? source->Position() : -1;
        // A position that falls back, as from 2.9 to 0.1, means that the clip started over, so
        // each round of a loop is listed too.
        if (now >= 0 && (before < 0 || now < before)) {
            List(_frame, fmt::format("sound {} for {:.2f}s, volume {:.2f}{}", source->Clip()->Name(),
                                     source->Clip()->Length(), source->Volume(), source->Mute() ? ", mute" : ""));
        }
        before = now;
    }
}

}  // namespace vellicor::tests
