#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/watersort/WaterSortType.h"
#include "liveops/events/watersort/game/WaterSortFlaskMeshEffect.h"
#include "liveops/events/watersort/game/WaterSortFlasksLayoutSettings.h"
#include "liveops/events/watersort/records/WaterSortEventDataModel.h"

namespace vellicor::watersort {

// What the screen gives its flasks.
struct FlaskStyle {
    WaterSortFlaskColorsData Palette;
    std::shared_ptr<Template> FlaskPrefab, StreamPrefab;
    std::function<void(Node&)> SetupSprites;  // dresses whatever is made from a template in the skin
    std::function<void(Sounds)> PlaySound;
};

// One flask: it lifts, shakes, flies to another and tilts, and is closed with a stopper. Its pivot is the middle of its
// mouth. It plays one sequence at a time, and a new one completes the one before.
class WaterSortFlaskBehaviour : public Component {
public:
    static constexpr float SelectDuration = 0.15f;

    static void Describe(auto& fields) {
        using Self = WaterSortFlaskBehaviour;
        fields.template Class<Self, Component>();
        fields("liquid", &Self::_meshEffect);
        fields("button", &Self::_button);
        fields("stopper", &Self::_flaskStopper);
        fields("lip", &Self::_lip);
        fields("shadow", &Self::_shadow);
        fields("stars", &Self::_starParticlesPrefab);
        fields("starsParent", &Self::_starParticlesParent);
        fields("failRotations", &Self::_flaskFailRotationValues);
    }

    struct Setup {
        std::shared_ptr<WaterSortEventLevelProgressDataModel> Level;
        size_t Index = 0;
        std::shared_ptr<const FlaskStyle> Style;
        WaterSortFlasksLayoutSettings Settings;
        Ref<Node> StreamParent;
        Vec2 Position, Size;
    };
    // Ends all its animations, and stands at its place.
    void Initialize(Setup setup);
    // Shows the record as it is now.
    void UpdateFlask();

    WaterSortLevelFlaskDataModel& Data() const { return _setup.Level->Flasks.at(_setup.Index); }
    WaterSortFlaskMeshEffect& MeshEffect() const { return *_meshEffect; }
    Vec2 RestPosition() const { return _setup.Position; }
    Event<>& Clicked() const { return _button->Clicked; }

    void Select();
    void Deselect();
    void Fail();
    // Shows a pour that the records already hold.
    void RemoveColorAnimated(WaterSortFlaskBehaviour& target, int direction, int count);

    bool IsSequenceActive() const { return _sequence && _sequence->IsActive(); }
    float SequenceTimeLeft() const { return IsSequenceActive() ? _sequence->Duration() - _sequence->Elapsed() : 0; }
    bool IsFilling() const { return _meshEffect->RequiredUpdateFlasks() || _meshEffect->AddColorAnimationCount() > 0; }
    void KillSequence() { SafeKill(std::exchange(_sequence, nullptr), true); }

    void OnDestroyed() override;

private:
    Sequence& BeginSequence();
    Action Sound(Sounds sound) const;
    std::shared_ptr<Sequence> ReturnToRest();
    Vec2 PlaceWithLipAt(Vec2 point, float angle, int direction) const;
    void AddColorAnimated(float delay, int count);
    std::shared_ptr<Sequence> FlaskStopperAnimation();

    Ref<WaterSortFlaskMeshEffect> _meshEffect;
    Ref<Button> _button;
    Ref<Graphic> _flaskStopper;  // it is in place at the anchored position 0
    Ref<Node> _lip;              // where liquid leaves to the left; the right one is its mirror image
    Ref<Graphic> _shadow;        // seen while the flask stands
    std::shared_ptr<Template> _starParticlesPrefab;
    Ref<Node> _starParticlesParent;
    std::vector<float> _flaskFailRotationValues{-4, 3, -2, 1, 0};

    Setup _setup;
    Ref<WaterSortFlaskStreamBehaviour> _stream;
    Ref<WaterSortStarParticleSystemBehaviour> _starParticles;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::watersort
