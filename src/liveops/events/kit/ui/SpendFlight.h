#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/Curves.h"

namespace vellicor::events {

// Shows a payment: copies of the wallet's icon spring out into a formation, and fly from there into what was bought.
// They are created under this node. A type whose flies take another way derives from it.
//
//     const auto flight = spend->Fly({.Amount = 2, .Source = walletIcon, .Targets = {padlock}});
//     spend->CountDown(*flight.Whole, balance + 2, balance, showBalance);
//     flight.Whole->InsertCallback(flight.LastLanding, this, &Screen::OpenPadlock);
class SpendFlight : public Component {
public:
    // A place in a formation. The orders count steps of the two delays.
    struct FlyPoint {
        static void Describe(auto& fields) {
            fields.template Class<FlyPoint>();
            fields("place", &FlyPoint::Place);
            fields("createOrder", &FlyPoint::CreateOrder);
            fields("flyOrder", &FlyPoint::FlyOrder);
        }

        Ref<Rectangle> Place;  // also gives the fly its size
        int CreateOrder = 0, FlyOrder = 0;
    };
    using Formation = std::vector<FlyPoint>;

    struct Payment {
        uint32_t Amount = 0;
        Ref<Image> Source;
        std::vector<Ref<Node>> Targets;     // at least one
        bool IsBatch = false;               // it takes the large formation, whatever the amount
        bool IsMirrored = false;            // flips the flies back in a mirrored window
        std::shared_ptr<Sprite> Picture{};  // by default the source's
    };

    // The caller adds its own steps to the sequence, at these times.
    struct Flight {
        Sequence::Pointer Whole;
        float StageStart = 0;  // the formation is complete
        float LastLanding = 0;
    };

    static void Describe(auto& fields) {
        fields.template Class<SpendFlight, Component>();
        fields("one", &SpendFlight::_one);
        fields("two", &SpendFlight::_two);
        fields("three", &SpendFlight::_three);
        fields("multiple", &SpendFlight::_multiple);
        fields("extras", &SpendFlight::_extras);
        fields("creationDelay", &SpendFlight::CreationDelay);
        fields("creationFlyDuration", &SpendFlight::CreationFlyDuration);
        fields("flyStageDelay", &SpendFlight::FlyStageDelay);
        fields("flyDelay", &SpendFlight::FlyDelay);
        fields("flyDuration", &SpendFlight::FlyDuration);
        fields("flyFadeDelay", &SpendFlight::FlyFadeDelay);
        fields("flyFadeDuration", &SpendFlight::FlyFadeDuration);
        fields("flyScaleDelay", &SpendFlight::FlyScaleDelay);
        fields("flyScaleDuration", &SpendFlight::FlyScaleDuration);
        fields("flyTargetScale", &SpendFlight::FlyTargetScale);
        fields("extrasDelay", &SpendFlight::ExtrasDelay);
        fields("extrasFadeDuration", &SpendFlight::ExtrasFadeDuration);
        fields("defaultCurve", &SpendFlight::DefaultCurve);
        fields("pathEase", &SpendFlight::PathEase);
        fields("scaleEase", &SpendFlight::ScaleEase);
    }

    float CreationDelay = 0.1f, CreationFlyDuration = 0.5f;
    float FlyStageDelay = 0;  // the formation rests for so long
    float FlyDelay = 0.05f, FlyDuration = 0.8f;
    float FlyFadeDelay = 0.65f, FlyFadeDuration = 0.15f;  // these count from a fly's own start
    float FlyScaleDelay = 0, FlyScaleDuration = 0.8f, FlyTargetScale = 0.3f;
    float ExtrasDelay = 0.1f, ExtrasFadeDuration = 0.6f;
    Curve DefaultCurve = ui::Curves::LateDefault();
    Curve PathEase = CreateCurve(0.65f, 0, 1, 1);
    Curve ScaleEase = CreateCurve(0.6f, -1, 0.85f, 1);  // it swells before it shrinks

    Flight Fly(const Payment& payment);

    // These add the wallet's counter to a flight: smoothly while one fly is on its way, or by ones.
    using ShowBalance = std::function<void(uint32_t)>;
    void CountDown(Sequence& flight, uint32_t from, uint32_t to, const ShowBalance& show) const;
    static void CountDownByOnes(Sequence& flight, uint32_t from, uint32_t to, float start, float step,
                                const ShowBalance& show);

protected:
    struct Leg {
        const Rectangle& From;
        Vec3 Target;
        bool IsMirrored;
        bool IsExtra;  // a fly that fades in beside the formation, for the fourth or a later target
    };

    // ---- Hooks ----

    virtual std::vector<Vec3> PathOf(const Leg& leg) const;  // cubic, in the world; by default over a top corner
    virtual Tween::Pointer ScaleOf(Node& fly, const Leg& leg) const;  // it starts FlyScaleDelay into the flight
    virtual size_t TargetOf(size_t fly, size_t targets) const;
    virtual const FlyPoint* ExtraPoint(size_t index) const;  // null for no fly; by default they take turns

    const Formation& Extras() const { return _extras; }

private:
    Formation FormationOf(const Payment& payment) const;
    void AddBirth(Sequence& flight, Image& fly, const FlyPoint& point, const Payment& payment) const;
    Sequence::Pointer FlyLeg(Image& fly, const Leg& leg) const;

    Formation _one, _two, _three, _multiple, _extras;
};

}  // namespace vellicor::events
