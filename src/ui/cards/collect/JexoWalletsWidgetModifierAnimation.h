#pragma once

#include "engine/tween/Sequence.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::ui::cards {

// A module's own animation for a wallet modifier. The collect screen plays it after the badges have appeared, and then
// raises the badges that carry the modifier.
class JexoWalletsWidgetModifierAnimation : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<JexoWalletsWidgetModifierAnimation, Component>(); }

    virtual void Init(const JexoWalletsWidgetModifierAnimationData& data) { Data = data; }
    // Returning null skips the modifier.
    virtual Sequence::Pointer GetAnimation() = 0;

protected:
    JexoWalletsWidgetModifierAnimationData Data;
};

}  // namespace vellicor::ui::cards
