#pragma once

#include "engine/animation/Animator.h"
#include "engine/assets/Template.h"

namespace vellicor::engine {

// A figure of drawn parts and the clips that move them.
class SkeletonData : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<SkeletonData, Asset>();
        fields("parts", &SkeletonData::Parts);
        fields("clips", &SkeletonData::Clips);
        fields("defaultMix", &SkeletonData::DefaultMix);
    }

    std::shared_ptr<Template> Parts;
    std::vector<std::shared_ptr<AnimationClip>> Clips;
    float DefaultMix = 0;  // the seconds in which one clip blends into the next

    std::shared_ptr<AnimationClip> Find(std::string_view clip) const;  // returns null if there is no such clip
};

// Shows a figure in the interface. If it has no data, all calls do nothing.
class SkeletonGraphic : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SkeletonGraphic, Component>();
        fields("data", &SkeletonGraphic::_data);
        fields("start", &SkeletonGraphic::_start);
        fields("loop", &SkeletonGraphic::_loop);
        fields("timeScale", &SkeletonGraphic::_timeScale);
        fields("unscaledTime", &SkeletonGraphic::_unscaledTime);
        fields("color", &SkeletonGraphic::_color);
    }

    const std::shared_ptr<SkeletonData>& Data() const { return _data; }
    void SetData(std::shared_ptr<SkeletonData> data);

    // Plays a clip from its start, blending in for `mix` seconds or the data's default. Returns false if there is no
    // such clip.
    bool SetAnimation(std::string_view clip, bool loop, std::optional<float> mix = {});
    bool AddAnimation(std::string_view clip, bool loop);  // after the current one
    void ClearAnimation();                                // every part as it was drawn
    const std::string& StartingAnimation() const { return _start; }
    float TimeScale() const { return _timeScale; }

    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    float Alpha() const { return _color.a; }
    void SetAlpha(float alpha) { SetColor(_color.WithAlpha(alpha)); }

    void OnCreated() override { Figure(); }

private:
    Animator* Figure();  // creates it on first use; returns null without data

    std::shared_ptr<SkeletonData> _data;
    std::string _start;
    bool _loop = true, _unscaledTime = false;
    float _timeScale = 1;
    Color _color;
    Ref<Animator> _figure;
};

}  // namespace vellicor::engine
