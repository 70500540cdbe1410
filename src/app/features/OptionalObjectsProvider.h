#pragma once

#include <algorithm>
#include <vector>

#include "engine/Log.h"
#include "engine/assets/AssetLink.h"
#include "engine/assets/Template.h"

namespace vellicor::app {

// What features put on the screen only when they are switched on. The numbers stand in stored settings.
enum class OptionalObjectType {
    StarsParticles = 10,
    RewardAnimationFlash = 12,
    ExtraLevelPresent = 14,
    StarTrail = 15,
    PresentRound = 16,
    ExtraPieceBanner = 20,
    ExtraPieceWidgetWinScreen = 21,
    Affirmation1 = 22,
    Affirmation2 = 23,
    Affirmation3 = 24,
    DailyStreakAffirmation = 25,
    DailyStreakBadge = 26,
    GameScreenRays = 27,
    ExtraLevelPresentVertical3Line = 28,
    BestMoveParticlesOne = 29,
    BestMoveParticlesTwo = 30,
    BestMoveParticlesRays = 31,
    BestMoveView = 32,
    StorytellingOverlayView = 33,
    StorytellingToastView = 34,
    SoftHintFairy = 38,
    SoftHintLights = 40,
    SoftHintStarsUnderPuzzle = 41,
    WrongDropCancel = 114,
    WrongDropCross = 115,
    WrongDropEmoji = 116,
    HintButtonLampGsIpadDefault = 117,
    LevelsVisibilityLockedStub = 118,
    SoftHintStage2Button = 119,
    SoftHintTip = 120,
    SoftHintScrollEffect = 121,
    SoftHintNavBarPhone = 122,
    SoftHintPresentButtonPhone = 123,
    GsAnimationsStars = 124,
    GsAnimationsLevelOpenOverlay = 125,
    GsAnimationsLevelOpenInkOverlay = 126,
    GsAnimationsWrongPlaceMistake = 127,
    GsAnimationsPiecePlacedSquares = 128,
    GsAnimationsBestMoveGlow = 129,
    SoftHintTooltipHandTop = 130,
    SoftHintTooltipHandBottom = 131,
    StageCelebrationOverlay = 132
};

}  // namespace vellicor::app

template <>
inline constexpr int vellicor::engine::EnumCount<vellicor::app::OptionalObjectType> = 136;

namespace vellicor::app {

struct OptionalObjectData {
    OptionalObjectType ObjectType{};
    AssetLink<Template> Object;

    static void Describe(auto& fields) {
        fields.template Class<OptionalObjectData>();
        fields("type", &OptionalObjectData::ObjectType);
        fields("object", &OptionalObjectData::Object);
    }

    // An entry is valid if it has a template and its type is a member of the enumeration. This loads the template.
    bool IsValid() const { return Object.Get() && EnumValue<OptionalObjectType>(EnumName(ObjectType)); }
};

// The templates of optional objects. Each is loaded on first use.
class OptionalObjectsProvider : public Asset {
public:
    static constexpr const char* Shipped = "features/OptionalObjects";

    static void Describe(auto& fields) {
        fields.template Class<OptionalObjectsProvider, Asset>();
        fields("objects", &OptionalObjectsProvider::_optionalObjects);
    }

    OptionalObjectsProvider() = default;
    explicit OptionalObjectsProvider(std::vector<OptionalObjectData> objects) : _optionalObjects(std::move(objects)) {}

    bool IsValid() const { return std::ranges::all_of(_optionalObjects, &OptionalObjectData::IsValid); }

    // Of several entries for a type the first counts. If there is no entry, this logs an error and returns null.
    std::shared_ptr<Template> GetOptionalObjectTemplate(OptionalObjectType type) const {
        for (const OptionalObjectData& entry : _optionalObjects) {
            if (entry.ObjectType == type) return entry.Object.Get();
        }
        LogError(std::string(Shipped) + " has no template for " + EnumName(type));
        return nullptr;
    }
    // Creates the object and returns its component T, or null if there is no template.
    template <class T>
    T* Create(OptionalObjectType type, Node* parent) const {
        auto found = GetOptionalObjectTemplate(type);
        return found ? found->Instantiate<T>(parent) : nullptr;
    }

private:
    std::vector<OptionalObjectData> _optionalObjects;
};

}  // namespace vellicor::app
