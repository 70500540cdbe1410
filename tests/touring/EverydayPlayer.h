#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "tests/touring/Tour.h"

namespace vellicor::tests {

// Plays the game as somebody does who opens it every day. It knows no date and no event by heart: it answers whatever
// lies over the gallery, plays the next picture, and follows the banners to what is on. Where nothing in sight leads
// on, it throws and tells what it did last, so a popup without a way out is found.
//
//     EverydayPlayer player(tour);
//     player.GoToGallery();
//     player.PlayNextPicture();
//     for (const std::string& banner : player.Banners()) player.Follow(banner);
class EverydayPlayer {
public:
    explicit EverydayPlayer(Tour& tour) : _tour(tour) {}

    void GoToGallery();  // from anywhere; a picture that is open is finished first
    void PlayNextPicture();
    std::vector<std::string> Banners() const;  // the names of their nodes, in the gallery's order
    void Follow(const std::string& banner);    // plays a little of what it leads to, and returns to the gallery

    const std::string& LastDeed() const { return _diary.back(); }  // "gallery_screen: Main/View/Play"

    std::function<void()> BeforePress;  // the player has seen the screen, and is about to press a button
    bool SkipsFrames = true;            // while nothing has to be done, which saves time

private:
    using PathEnds = std::span<const char* const>;

    void Look();
    Node* FindButton(PathEnds pathEnds) const;  // the first that there is, or null
    bool TryPress(PathEnds pathEnds);
    void Press(Node* button);
    bool IsInGallery() const;
    bool IsOnCalmScreen();
    bool TryPlayHere();
    void PlayPicture();
    void Note(const std::string& deed);
    [[noreturn]] void GiveUp(const std::string& wish) const;

    Tour& _tour;
    std::vector<std::string> _diary{"start"};  // the last deeds
};

}  // namespace vellicor::tests
