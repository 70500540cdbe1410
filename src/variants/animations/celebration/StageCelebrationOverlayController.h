#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "variants/animations/celebration/CelebrationShuffledQueue.h"
#include "variants/animations/celebration/StageCelebrationOverlayView.h"

namespace vellicor::game {
class DeckBase;
}

namespace vellicor::variants {

// Shows one celebration at a time, with the next text and face. The deck can't be scrolled meanwhile.
class StageCelebrationOverlayController : public Object {
public:
    static constexpr int TextsCount = 15;

    // Of these faces it uses the cheerful ones.
    explicit StageCelebrationOverlayController(const std::vector<std::shared_ptr<Template>>& emojis);

    Event<StageCelebrationVariant> Displayed;

    void SetContainer(Rectangle* container, Rectangle* field, game::DeckBase* deck);  // all null between levels
    // Returns false, and never calls onCompleted, if there is nothing to show. A celebration that the new one cuts short
    // completes at once.
    bool Show(StageCelebrationVariant variant, Action onCompleted);
    bool ShowForScreenCast(StageCelebrationVariant variant, int textNumber);  // texts count from 1
    void Hide();                                                              // drops the completion
    void OnOrientationChanged();

private:
    bool CanShow() const { return _container && _field && !_emojis.empty(); }
    bool ShowInternal(StageCelebrationVariant variant, const std::string& textKey, const Template& emoji,
                      Action onCompleted);
    std::string TextOf(const std::string& key);
    void Finish();

    std::vector<std::string> _textKeys;
    std::vector<std::shared_ptr<Template>> _emojis;
    CelebrationShuffledQueue<std::string> _textQueue{_textKeys};
    CelebrationShuffledQueue<std::shared_ptr<Template>> _emojiQueue{_emojis};
    bool _wasMissingTextReported = false;

    Ref<Rectangle> _container, _field;
    Ref<game::DeckBase> _deck;
    std::shared_ptr<CelebrationEffectPool> _pool;
    Ref<StageCelebrationOverlayView> _overlay;
    Action _onCompleted;
};

}  // namespace vellicor::variants
