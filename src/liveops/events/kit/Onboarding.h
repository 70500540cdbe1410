#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace vellicor::events {

enum class OnboardingTrigger {
    BannerClick,
    WidgetClick,
    PromoPopupClick,
    DeeplinkClick,
    OpenEventScreen,
    OpenTutorial,
    StartLevel,
    CompleteLevel,
    OpenLeaderboardScreen,
};

// A trigger moves a player who is at any step from `First` to `Last` on to `To`.
struct OnboardingRow {
    OnboardingTrigger Trigger;
    uint16_t First, Last, To;
    std::string Text;  // what analytics calls the step; an empty one is not reported
};

struct OnboardingTable {
    uint16_t TotalSteps = 0;
    uint16_t TutorialStep = 0;  // the slides count while the player is at this step
    std::vector<OnboardingRow> Rows;

    // For a type with a game of its own: contact (1a, 1b, 1d, 1e), screen, level, tutorial, first win.
    static OnboardingTable FiveSteps();
    // Contact (1.1 to 1.3), screen, tutorial, level, first win, screen again. A level jumps over the steps before it.
    static OnboardingTable SixSteps();
};

// Follows a player's first steps into one event, and reports each of them once. The stored value holds the step in its
// low 16 bits, and the number of tutorial slides seen in its high 16 bits.
class Onboarding {
public:
    struct Owner {
        std::function<uint32_t()> Load;
        std::function<void(uint32_t value)> Save;
        std::function<void(const std::string& step, uint16_t totalSteps)> Report;
    };

    Onboarding(const OnboardingTable& table, Owner owner) : _table(table), _owner(std::move(owner)) {}

    uint16_t Step() const { return static_cast<uint16_t>(_owner.Load()); }
    // Returns whether the player has moved on.
    bool On(OnboardingTrigger trigger);
    void ChangeTutorialSlide(int index);

private:
    uint16_t SlidesSeen() const { return static_cast<uint16_t>(_owner.Load() >> 16); }
    void Store(uint16_t step, uint16_t slidesSeen, const std::string& text);

    const OnboardingTable& _table;
    Owner _owner;
};

}  // namespace vellicor::events
