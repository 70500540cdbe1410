#pragma once

#include <map>

#include "engine/assets/Asset.h"
#include "engine/drawing/Material.h"
#include "liveops/events/kit/ui/IncomeFlight.h"

namespace vellicor::events {

// The base of the skin of an event's screen, with which events can look different with the same templates.
class EventSkin : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventSkin, Asset>();
        fields("sprites", &EventSkin::Sprites);
        fields("materials", &EventSkin::Materials);
        fields("animationParameters", &EventSkin::AnimationParameters);
    }

    // Both are keyed by the slots that the templates name.
    std::map<std::string, std::shared_ptr<Sprite>> Sprites;
    std::map<std::string, std::shared_ptr<Material>> Materials;
    IncomeFlightSettings AnimationParameters;  // of the moves that a video has paid

    // Fills every slot in the tree. A slot that the skin lacks keeps what its template gave it.
    void Dress(const Node& root) const;
};

// Marks the image or the particles beside it as a slot of the skin.
class EventSkinned : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventSkinned, Component>();
        fields("slot", &EventSkinned::Slot);
    }

    std::string Slot;
};

}  // namespace vellicor::events
