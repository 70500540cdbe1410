/*
 * Draws one level: the old image goes at once, and the solved or unsolved one comes through a
 * callback.
 */
#include "screens/main/LevelPicture.h"

#include "core/di/ProjectContext.h"
#include "levels/catalogue/LevelPreview.h"
#include "levels/catalogue/Orvil.h"
#include "levels/model/LevelModel.h"

namespace vellicor::screens {

void LevelPicture::Show(levels::LevelModel& level, bool isFinished) {
    // The callback may bring null, so the image is cleared first; otherwise the former level's
    // drawing would stay.
    SetPreview(nullptr);
    _done->SetActive(isFinished);
    auto setPreview = WhileAlive(this, [this, isFinished](std::shared_ptr<levels::LevelPreview> preview) {
        if (preview) SetPreview(isFinished ? preview->Solved() : preview->Unsolved());
    });
    ProjectContext::GetInstance<levels::Orvil>()->GetLevelPreview({level.Data->OrvilId}, setPreview);
}

void LevelPicture::SetPreview(std::shared_ptr<Sprite> preview) {
    _image->SetEnabled(preview != nullptr);
    _image->SetSprite(std::move(preview));
}

}  // namespace vellicor::screens
