#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "tests/support/Game.h"
#include "tests/touring/Script.h"

namespace vellicor::tests {

class Film;

// A player that takes the steps of a script. Steps build on it, and so may a test:
//
//     Tour tour({.Scenario = "five-pictures"});
//     tour.Take({"tap=Play", "screen=game_screen", "pieces=3"});
class Tour : public GamePlayer {
public:
    static constexpr int Patience = 1200;  // frames that a step waits for something

    explicit Tour(Setup setup);
    explicit Tour(const Script& script);  // takes no step yet
    ~Tour() override;

    void Take(const std::vector<std::string>& steps);
    void TakeLine(const Script::Line& line);  // a failure is thrown with the line's origin

    // ---- What there is. `what` is a WHAT of the steps' help. ----
    std::vector<Node*> Matches(const std::string& what) const;
    // Waits until it is there and stands still.
    Node* Await(const std::string& what);
    // Waits also until a finger on its middle would reach it, and scrolls its list if need be.
    Node* AwaitTouchable(const std::string& what);
    Vec2 AwaitPlace(const std::string& place, Node* (Tour::*await)(const std::string&) = &Tour::Await);
    // Waits until the condition holds. The failure tells what could be read on the screen instead.
    void Expect(const std::string& expectation, const std::function<bool()>& holds, int frames = Patience);
    bool IsInEnglish() const { return _isInEnglish; }

    // Drags a list by so many pixels, at most by most of its size, and holds it still before letting go.
    void DragList(const Node* list, Vec2 way);

    // What steps remember of each other, also across restarts. T is made from the tour.
    template <class T>
    T& Memory() {
        std::shared_ptr<void>& memory = _memories[typeid(T)];
        if (!memory) memory = std::make_shared<T>(*this);
        return *static_cast<T*>(memory.get());
    }

    // ---- Pictures ----
    // Hands the screen to OnPicture, and notes the flaws that were not allowed.
    void TakePicture(const std::string& name);
    void AllowFlaw(std::string text) { _allowedFlaws.push_back(std::move(text)); }
    const std::vector<std::string>& Flaws() const { return _flaws; }
    std::function<void(const std::string& name, Picture picture)> OnPicture;

    void SetFilm(std::unique_ptr<Film> film);  // null ends it
    bool Frame() override;

private:
    std::string TextsOnScreen() const;
    Node* AwaitStill(const std::string& expectation, const std::function<Node*()>& find);
    bool IsTouchable(Node* node) const;
    void ScrollTowards(Node* node);

    bool _isInEnglish;
    std::vector<std::string> _allowedFlaws, _flaws;
    std::unique_ptr<Film> _film;
    std::map<std::type_index, std::shared_ptr<void>> _memories;
};

}  // namespace vellicor::tests
