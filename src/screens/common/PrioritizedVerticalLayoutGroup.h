#pragma once

#include "engine/ui/LineLayout.h"

namespace vellicor::screens {

// A column that shares out its height by the children's layout priority. Every child gets its minimum; what is left
// fills the highest priority up to its preferred heights, then the next one. The rest after that goes to the highest
// priority that is flexible.
class PrioritizedVerticalLayoutGroup : public VerticalLayout {
public:
    static void Describe(auto& fields) { fields.template Class<PrioritizedVerticalLayoutGroup, VerticalLayout>(); }

    PrioritizedVerticalLayoutGroup() { SetExpand(true, true); }

protected:
    void Arrange(Axis axis) override;
};

}  // namespace vellicor::screens
