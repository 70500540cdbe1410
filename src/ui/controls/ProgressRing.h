#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::ui {

// A ring that fills, with round ends. The ends are two dots that turn about the ring's centre; unturned, they lie at
// the top.
class ProgressRing : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ProgressRing, Component>();
        fields("background", &ProgressRing::Background);
        fields("fill", &ProgressRing::Fill);
        fields("dotStatic", &ProgressRing::DotStatic);
        fields("dotDynamic", &ProgressRing::DotDynamic);
        fields("limit", &ProgressRing::Limit);
        fields("limitsFill", &ProgressRing::LimitsFill);
        fields("closesWhenFull", &ProgressRing::ClosesWhenFull);
        fields("dotsAbove", &ProgressRing::DotsAbove);
        fields("progress", &ProgressRing::_progress);
    }

    Ref<Image> Background, Fill;  // the fill's origin and direction are those of the ring
    Ref<Image> DotStatic, DotDynamic;
    float Limit = 0.975f;    // an unfinished ring keeps a gap that can be seen
    bool LimitsFill = true;  // false: only the moving dot stops at the limit
    bool ClosesWhenFull = true;
    float DotsAbove = 0.0001f;  // the progress above which the dots show; negative for always

    float Progress() const { return _progress; }
    void SetProgressValue(float progress);
    float GetAngle(float amount) const;
    void SetColor(const Color& color, bool isFront);
    void SetActiveDots(bool active);

    void OnCreated() override { SetProgressValue(_progress); }

private:
    float _progress = 0;
};

}  // namespace vellicor::ui
