#pragma once

#include <vector>

#include "engine/drawing/Canvas.h"
#include "engine/drawing/Drawable.h"

namespace vellicor::ui {

// Keeps the self-sorting canvases, particles and sprites below it above the window that holds them: the orders in the
// template count from the window's own.
class NestedSorting : public Component {
public:
    enum class Base {
        Given,         // by SetupSortingOrder; 0 while the override is off
        AlwaysGiven,   // the given index even while the override is off
        ParentCanvas,  // the order in effect above this node, read whenever it is enabled
    };

    static void Describe(auto& fields) {
        fields.template Class<NestedSorting, Component>();
        fields("base", &NestedSorting::CountsFrom);
    }

    Base CountsFrom = Base::Given;

    // A canvas on this very node is the window's: it takes the override itself. A NestedSorting further down is told
    // too, and looks after its own branch.
    void SetupSortingOrder(bool isOverride, int overrideIndex);
    // Also takes in what has been added since the last time.
    void Apply();

    void OnEnabled() override { Apply(); }

private:
    struct Member {
        Ref<Component> Sorted;
        int Order;  // in the template
    };

    bool IsWindow() const;
    int BaseOrder() const;
    void ApplyTo(const Node& node, int base);
    int AuthoredOrder(Component* sorted, int current);

    bool _isOverride = false;
    int _overrideIndex = 0;
    std::vector<Member> _members;
};

}  // namespace vellicor::ui
