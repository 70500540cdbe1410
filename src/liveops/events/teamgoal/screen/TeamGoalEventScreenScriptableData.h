/*
 * Holds what the event screen takes from its skin asset: templates for cells, jewels and the final
 * particles, the sprites, and the medal colours by place. The structs name their fields to the
 * asset system in Describe, and the skin class gathers them. Code with the skin at hand looks up a
 * jewel by id or a colour set by place, and calls Create for parts that must wear the skin. Both
 * lookups scan their list from the front, so the first of two entries with the same id or place
 * wins.
 */
#pragma once

#include "engine/assets/Template.h"
#include "liveops/events/kit/ui/EventSkin.h"
#include "liveops/events/teamgoal/records/TeamGoalEventDataModel.h"

namespace vellicor::teamgoal {

struct TeamGoalJewelItem {
    uint32_t Id = 0;
    std::shared_ptr<Sprite> Picture;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalJewelItem>();
        fields("id", &TeamGoalJewelItem::Id);
        fields("sprite", &TeamGoalJewelItem::Picture);
    }
};

// The colours of the medal for one place.
struct TeamGoalPlacePaletteItem {
    TeamGoalPlayerPlace Place = TeamGoalPlayerPlace::Default;
    Color ColorText, ColorInnerBase, ColorInnerGradient;

    static void Describe(auto& fields) {
        using Self = TeamGoalPlacePaletteItem;
        fields.template Class<Self>();
        fields("place", &Self::Place);
        fields("text", &Self::ColorText);
        fields("innerBase", &Self::ColorInnerBase);
        fields("innerGradient", &Self::ColorInnerGradient);
    }
};

struct TeamGoalPlacePalette {
    TeamGoalPlacePaletteItem Default;
    std::vector<TeamGoalPlacePaletteItem> Variants;

    // A place without a variant gets Default, whose own Place is not looked at. The result refers
    // into this palette, so it is valid only while the palette lives and Variants stays unchanged.
    const TeamGoalPlacePaletteItem& GetItem(TeamGoalPlayerPlace place) const {
        const auto found = std::ranges::find(Variants, place, &TeamGoalPlacePaletteItem::Place);
        return found != Variants.end() ? *found : Default;
    }

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalPlacePalette>();
        fields("default", &TeamGoalPlacePalette::Default);
        fields("variants", &TeamGoalPlacePalette::Variants);
    }
};

// The skin of the event screen.
class TeamGoalEventScreenScriptableData : public events::EventSkin {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenScriptableData;
        fields.template Class<Self, EventSkin>();
        fields("cell", &Self::CellPrefab);
        fields("cellFaces", &Self::CellFaces);
        fields("jewel", &Self::JewelPrefab);
        fields("jewels", &Self::Jewels);
        fields("palette", &Self::Palette);
        fields("finalParticles", &Self::FinalParticles);
    }

    std::shared_ptr<Template> CellPrefab, JewelPrefab;
    std::vector<std::shared_ptr<Sprite>> CellFaces;  // they are scattered over the field
    std::vector<TeamGoalJewelItem> Jewels;
    TeamGoalPlacePalette Palette;
    std::shared_ptr<Template> FinalParticles;

    // Returns null for a jewel that the skin lacks; that one keeps the sprite of its template.
    const TeamGoalJewelItem* GetItemById(uint32_t id) const {
        // The pointer leads into Jewels, so it must not be kept past a change to that vector or
        // the end of the skin.
        const auto found = std::ranges::find(Jewels, id, &TeamGoalJewelItem::Id);
        return found != Jewels.end() ? &*found : nullptr;
    }

    // Creates a part of the screen in this skin.
    template <class T>
    T* Create(const std::shared_ptr<Template>& prefab, Node* parent) const {
        T* part = Ref<Template>(prefab)->Instantiate<T>(parent);
        // Dress works on the node of the new part, so it has to follow Instantiate, and the
        // template has to yield a T.
        Dress(*part->GetNode());
        return part;
    }
};

}  // namespace vellicor::teamgoal
