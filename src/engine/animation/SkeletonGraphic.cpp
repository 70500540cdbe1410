/*
 * Shows a skeleton's parts as a figure below this node and passes animation calls on to the
 * figure's Animator. Figure builds it when it is first needed, and SetData destroys it and builds
 * another for new data. Color, speed and starting clip are kept in this component, so each new
 * figure receives them.
 */
#include "engine/animation/SkeletonGraphic.h"

#include "engine/drawing/Graphic.h"

namespace vellicor::engine {

std::shared_ptr<AnimationClip> SkeletonData::Find(std::string_view clip) const {
    for (const auto& known : Clips) {
        if (known && known->ShortName() == clip) return known;
    }
    return nullptr;
}

Animator* SkeletonGraphic::Figure() {
    if (_figure || !_data || !_data->Parts) return _figure.Get();
    std::shared_ptr<Node> parts = _data->Parts->InstantiateDetached();
    auto* animator = parts->GetOrAdd<Animator>();
    animator->SetClips(_data->Clips);
    animator->SetMix(_data->DefaultMix);
    animator->SetSpeed(_timeScale);
    animator->SetUnscaledTime(_unscaledTime);
    // This must come before SetColor and SetAnimation. SetColor skips a missing figure, and
    // SetAnimation calls Figure again, which would build another one without end.
    _figure = animator;
    GetNode()->Adopt(parts);
    SetColor(_color);
    if (!_start.empty()) SetAnimation(_start, _loop);
    return animator;
}

void SkeletonGraphic::SetData(std::shared_ptr<SkeletonData> data) {
    // Setting the same data again leaves the figure and its running clip alone.
    if (data == _data) return;
    if (_figure) _figure->GetNode()->Destroy();
    _figure = nullptr;
    _data = std::move(data);
    Figure();
}

bool SkeletonGraphic::SetAnimation(std::string_view clip, bool loop, std::optional<float> mix) {
    Animator* figure = Figure();
    if (!figure) return false;
    float usualMix = _data->DefaultMix;
    // The mix applies to this one Play and is then put back. A given 0 counts as a value, so it
    // overrides a default of 0.2.
    figure->SetMix(mix.value_or(usualMix));
    bool plays = figure->Play(clip, loop ? ClipWrap::Loop : ClipWrap::Once);
    figure->SetMix(usualMix);
    return plays;
}

bool SkeletonGraphic::AddAnimation(std::string_view clip, bool loop) {
    Animator* figure = Figure();
    return figure && figure->Queue(clip, loop ? ClipWrap::Loop : ClipWrap::Once);
}

void SkeletonGraphic::ClearAnimation() {
    // Without a figure there is nothing to reset, so none is built for it.
    if (_figure) _figure->Reset();
}

namespace {
// A figure that fades does this in every frame, so it makes no list of the parts.
void ColorAll(const Node& node, const Color& color) {
    for (const auto& component : node.Components()) {
        if (auto* part = dynamic_cast<Graphic*>(component.get())) part->SetFadedColor(color);
    }
    for (const auto& child : node.Children()) ColorAll(*child, color);
}
}  // namespace

void SkeletonGraphic::SetColor(const Color& color) {
    _color = color;
    if (_figure) ColorAll(*_figure->GetNode(), color);
}

}  // namespace vellicor::engine
