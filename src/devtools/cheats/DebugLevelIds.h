#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"

namespace vellicor::engine {
class Text;
class Tween;
}  // namespace vellicor::engine
namespace vellicor::screens {
class LevelMiniatureView;
}

namespace vellicor::devtools {

// Writes each level's number on its miniature in the gallery. The list makes miniatures as it needs them, so the labels
// are put on anew every second.
class DebugLevelIds : public Object {
public:
    void TurnOnLevelIds();
    void TurnOffLevelIds();
    bool IsLevelIdShown() const { return _refresh != nullptr; }

private:
    struct Label {
        Ref<screens::LevelMiniatureView> Miniature;
        Ref<Text> Number;
    };

    void AddLabel(screens::LevelMiniatureView& miniature);
    void ShowNumber(screens::LevelMiniatureView* miniature);

    std::vector<Label> _labels;
    std::shared_ptr<Tween> _refresh;
};

}  // namespace vellicor::devtools
