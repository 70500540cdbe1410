/*
 * Draws the lines of a piece group and takes them away. Show raises the intensity of each line's
 * material and then gives the line the passive material of its stage; Hide fades the lines out and
 * disables them. Both act only for the group handed over in Init. The provider falls back to this
 * standard animation.
 */
#include "game/effects/LevelAnimations.h"

#include "core/di/ProjectContext.h"
#include "engine/tween/Sequence.h"
#include "game/board/GameMaterials.h"
#include "game/board/LinesStencil.h"
#include "game/board/ShaderConstants.h"
#include "game/board/TextureScale.h"

namespace vellicor::game {

namespace {
constexpr float ShowDuration = 3, HideDuration = 1;
}

float ILineTransparency::Of(int stage) {
    Ref<ILineTransparency> service = ProjectContext::TryGetInstance<ILineTransparency>();
    return service ? service->GetTransparencyForStage(stage) : 1;
}

void GroupLines::ShowInstantly() const {
    for (const Ref<SpriteRenderer>& line : Renderers) {
        if (!line) continue;
        // FadeOut leaves a line disabled with an alpha of 0, so both have to be set again here.
        line->SetEnabled(true);
        line->SetSharedMaterial(Materials->GetLinePassive(Stage));
        line->SetAlpha(ILineTransparency::Of(Stage));
    }
}

void GroupLines::FadeOut(float seconds) const {
    for (const Ref<SpriteRenderer>& line : Renderers) {
        if (!line) continue;
        Tween::FadeTo(line, 0, seconds)->SetLink(LineNode)->OnComplete([line] {
            // Waits for the end of the fade, or the line would vanish at once.
            if (line) line->SetEnabled(false);
        });
    }
}

void LineCompleteAnimationDefault::Show(PieceGroup* group, const Action& updateGroupProgress) {
    if (!group || group != _lines.Group) return;
    for (const Ref<SpriteRenderer>& line : _lines.Renderers) {
        if (!line) continue;
        line->SetSharedMaterial(_lines.Materials->LineMaterial());
        // Fetched after the line material is set: stage and intensity are written to this one, and
        // the tween goes on animating it.
        const std::shared_ptr<Material> material = line->OwnMaterial();
        if (auto* scale = line->Get<TextureScale>()) scale->UpdateScale();
        LinesStencil::SetStage(material, _lines.Stage);
        material->SetFloat(ShaderConstants::Intensity, 0);
        line->SetEnabled(true);
        line->SetAlpha(ILineTransparency::Of(_lines.Stage));
        Sequence::Make()
            ->Append(Tween::MaterialTo(material, ShaderConstants::IntensityPropertyName, 1.0f, ShowDuration))
            ->SetLink(_lines.LineNode)
            ->OnComplete([line, materials = _lines.Materials, stage = _lines.Stage] {
                if (line) line->SetSharedMaterial(materials->GetLinePassive(stage));
            });
    }
    // Called at once, while the intensity is still rising, and also when the group has no lines.
    Call(updateGroupProgress);
}

void LineCompleteAnimationDefault::Hide(PieceGroup* group) {
    if (!group || group != _lines.Group) return;
    _lines.FadeOut(HideDuration);
}

std::shared_ptr<ILineCompleteAnimation> LineCompleteAnimationProvider::Create() const {
    // No factory and a factory that returns null both lead to the standard animation.
    std::shared_ptr<ILineCompleteAnimation> made = _factory ? _factory() : nullptr;
    return made ? made : std::make_shared<LineCompleteAnimationDefault>();
}

}  // namespace vellicor::game
