/*
 * Runs the stage celebrations: it picks a text and a face, creates the overlay, locks the deck's
 * scrolling and reports the completion. SetContainer must supply a container and a field before
 * anything can be shown. Show and ShowForScreenCast meet in ShowInternal, and the overlay's end
 * comes back through Finish, which hides it and then calls the stored completion. Hide alone ends
 * a celebration without that call.
 */
#include "variants/animations/celebration/StageCelebrationOverlayController.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "app/features/OptionalObjectsProvider.h"
#include "core/di/ProjectContext.h"
#include "game/deck/DeckBase.h"
#include "platform/analytics/AnalyticsEvents.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "ui/controls/emoji/JexoEmojiAnimationBase.h"

namespace vellicor::variants {

StageCelebrationOverlayController::StageCelebrationOverlayController(
    const std::vector<std::shared_ptr<Template>>& emojis) {
    constexpr std::array EmojiIds{1, 2, 3, 4, 5, 7};
    for (const auto& emoji : emojis) {
        const auto* face = emoji->Prototype().Get<ui::JexoEmojiAnimationBase>();
        // Templates without the face component are skipped as well. If none remain, CanShow stays
        // false and the face queue is never asked.
        if (face && std::ranges::count(EmojiIds, face->EmojiId) > 0) _emojis.push_back(emoji);
    }
    // The queues refer to _textKeys and _emojis and copy them only when first asked, so they see
    // what the constructor adds here.
    for (int number = 1; number <= TextsCount; ++number) _textKeys.push_back(fmt::format("sc_title_{}", number));
}

void StageCelebrationOverlayController::SetContainer(Rectangle* container, Rectangle* field, game::DeckBase* deck) {
    // Hide needs the old deck to unlock its scrolling, so it runs before _deck is replaced.
    Hide();
    if (_pool) _pool->Clear();
    _pool = container ? std::make_shared<CelebrationEffectPool>(container->GetNode()) : nullptr;
    _container = container;
    _field = field;
    _deck = deck;
}

bool StageCelebrationOverlayController::Show(StageCelebrationVariant variant, Action onCompleted) {
    if (!CanShow()) return false;
    const auto emoji = _emojiQueue.Next();
    return ShowInternal(variant, _textQueue.Next(), *emoji, std::move(onCompleted));
}

bool StageCelebrationOverlayController::ShowForScreenCast(StageCelebrationVariant variant, int textNumber) {
    // Text 8 has index 7, and with 6 faces it gets face 7 % 6 = 1, the second. A number outside 1
    // to TextsCount makes at() throw.
    const size_t index = textNumber - 1;
    return CanShow() && ShowInternal(variant, _textKeys.at(index), *_emojis[index % _emojis.size()], {});
}

bool StageCelebrationOverlayController::ShowInternal(StageCelebrationVariant variant, const std::string& textKey,
                                                     const Template& emoji, Action onCompleted) {
    auto* overlay = ProjectContext::GetInstance<app::OptionalObjectsProvider>()->Create<StageCelebrationOverlayView>(
        app::OptionalObjectType::StageCelebrationOverlay, _container->GetNode());
    if (!overlay) return false;
    // The old overlay goes only once the new one exists, so a failed creation leaves the running
    // celebration and its completion alone.
    if (_overlay) _overlay->GetNode()->Destroy();
    _overlay = overlay;
    // The old completion is set aside here and called last, when the new overlay is playing and
    // the deck is locked.
    const Action cutShort = std::exchange(_onCompleted, std::move(onCompleted));

    overlay->Play(variant, TextOf(textKey), emoji, *_pool, *_field,
                  WhileAlive(this, &StageCelebrationOverlayController::Finish));
    if (_deck) _deck->SetScrollLocked(true);
    Displayed(variant);
    Call(cutShort);
    return true;
}

std::string StageCelebrationOverlayController::TextOf(const std::string& key) {
    std::string text = ProjectContext::GetInstance<presentation::LocalizationController>()->GetValueByKey(key);
    // The exchange sets the flag as it tests it, so only the first missing text is reported by
    // this controller.
    if (text.empty() && !std::exchange(_wasMissingTextReported, true)) {
        platform::AnalyticsEvents::SendGameHandledException(
            "stage_celebration", platform::GameHandledReason::no_data, "sc_title",
            "text key " + key + " resolves to nothing, the celebration goes without text.");
    }
    return text;
}

void StageCelebrationOverlayController::Finish() {
    // Taken out before Hide, which would drop it, and called last, so that it can start another
    // celebration.
    const Action onCompleted = std::exchange(_onCompleted, {});
    Hide();
    Call(onCompleted);
}

void StageCelebrationOverlayController::Hide() {
    _onCompleted = nullptr;
    if (!_overlay) return;
    if (_deck) _deck->SetScrollLocked(false);
    _overlay->GetNode()->Destroy();
}

void StageCelebrationOverlayController::OnOrientationChanged() {
    if (_overlay) _overlay->OnOrientationChanged();
}

}  // namespace vellicor::variants
