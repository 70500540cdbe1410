#pragma once

#include "engine/Rectangle.h"
#include "engine/animation/BoundCall.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"

// Small components with which an event's package animates its screen without code. Its clips and bound calls reach
// their methods by name.
namespace vellicor::watersort {

// Shows sprites one after the other, and stays on the last. Its method is "PlaySequence".
class WaterSortAnimationSpriteSequence : public Component, public ICallTarget {
public:
    struct CallbackSetup {
        static void Describe(auto& fields) {
            fields.template Class<CallbackSetup>();
            fields("onFrame", &CallbackSetup::OnFrame);
            fields("calls", &CallbackSetup::Calls);
        }

        int OnFrame = 0;
        std::vector<BoundCall> Calls;
    };

    static void Describe(auto& fields) {
        using Self = WaterSortAnimationSpriteSequence;
        fields.template Class<Self, Component>();
        fields("image", &Self::_targetImage);
        fields("frameRate", &Self::_frameRate);
        fields("sprites", &Self::_spriteSequence);
        fields("callbacks", &Self::_callbacks);
        fields("afterDone", &Self::_afterDone);
    }

    void PlaySequence();
    bool OnCall(std::string_view method, const std::string& argument) override;

private:
    void ShowFrame(int frame);

    Ref<Image> _targetImage;
    int _frameRate = 30;
    std::vector<std::shared_ptr<Sprite>> _spriteSequence;
    std::vector<CallbackSetup> _callbacks;
    std::vector<BoundCall> _afterDone;
    Sequence::Pointer _sequence;
};

// Gives a rectangle one of several named sizes, places and scales. Its method is "SetVariant".
class WaterSortRectVariantSetter : public Component, public ICallTarget {
public:
    // What a variant leaves out stays as it is.
    struct Variant {
        static void Describe(auto& fields) {
            fields.template Class<Variant>();
            fields("key", &Variant::Key);
            fields("size", &Variant::SizeDelta);
            fields("position", &Variant::AnchoredPosition);
            fields("scale", &Variant::Scale);
        }

        std::string Key;
        std::optional<Vec2> SizeDelta, AnchoredPosition;
        std::optional<Vec3> Scale;
    };

    static void Describe(auto& fields) {
        fields.template Class<WaterSortRectVariantSetter, Component>();
        fields("rect", &WaterSortRectVariantSetter::_rt);
        fields("variants", &WaterSortRectVariantSetter::_variants);
    }

    void SetVariant(const std::string& key);  // ignores an unknown key
    bool OnCall(std::string_view method, const std::string& argument) override;

private:
    Ref<Rectangle> _rt;
    std::vector<Variant> _variants;
};

// Keeps lists of calls, so that one event of a clip can run several. Its methods are "InvokeEventByKey" and
// "InvokeEventByIndex"; both ignore a list that it does not have.
class WaterSortEditorEventsInvoker : public Component, public ICallTarget {
public:
    struct EventPair {
        static void Describe(auto& fields) {
            fields.template Class<EventPair>();
            fields("key", &EventPair::Key);
            fields("calls", &EventPair::Calls);
        }

        std::string Key;
        std::vector<BoundCall> Calls;
    };

    static void Describe(auto& fields) {
        fields.template Class<WaterSortEditorEventsInvoker, Component>();
        fields("events", &WaterSortEditorEventsInvoker::_events);
    }

    bool OnCall(std::string_view method, const std::string& argument) override;

private:
    std::vector<EventPair> _events;
};

}  // namespace vellicor::watersort
