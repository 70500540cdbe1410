#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::bookstory {

// One level of the chain. Its node has a group.
class EventsBookStoryLevelElement : public Component {
public:
    static void Describe(auto& fields) {
        using Self = EventsBookStoryLevelElement;
        fields.template Class<Self, Component>();
        fields("locked", &Self::_locked);
        fields("lockedText", &Self::_lockedText);
        fields("finished", &Self::_finished);
        fields("inProgress", &Self::_inProgress);
        fields("inProgressText", &Self::_inProgressText);
        fields("progressBar", &Self::_progressBar);
    }

    void SetLockedState(int level);
    void SetInProgressState(float progress, int level);
    void SetFinishedState() { ShowOnly(_finished); }

private:
    void ShowOnly(const Ref<Node>& look);

    Ref<Node> _locked, _finished, _inProgress;
    Ref<Text> _lockedText, _inProgressText;
    Ref<ui::ProgressRing> _progressBar;
};

// The levels of a chapter in a row. It shows as many as it has elements, and moves on by a whole row at a time.
class EventsBookStoryLevelsChain : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventsBookStoryLevelsChain, Component>();
        fields("elements", &EventsBookStoryLevelsChain::_levelElements);
        fields("segments", &EventsBookStoryLevelsChain::_segments);
    }

    // Levels count from 0 here. The page is finished when the current one lies beyond the last.
    void SetProgress(int currentLevel, float currentProgress, int levelsCount);
    Sequence::Pointer CreateHideAnimation(float elementsDuration, float segmentsDuration);

private:
    std::vector<Ref<EventsBookStoryLevelElement>> _levelElements;
    std::vector<Ref<CanvasGroup>> _segments;  // the first and the last lead to the levels that are out of sight
};

}  // namespace vellicor::bookstory
