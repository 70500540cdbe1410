/*
 * Pops a marker up at a world position, holds it, then shrinks and turns it away and destroys its
 * node.
 */
#include "game/pieces/GameFieldMistake.h"

#include "app/common/Constants.h"
#include "engine/tween/Sequence.h"

namespace vellicor::game {

namespace {
constexpr float EntranceSeconds = 0.8f, StaySeconds = 0.6f, MistakeHideSeconds = 0.4f;
}

const Curve& GameFieldMistake::DefaultCurve() {
    return app::Constants::Curves::InOutSine();
}

void GameFieldMistake::ResetState(Vec3 position) {
    // An earlier sequence must stop first, or two of them would drive the scale of the same node.
    SafeKill(std::exchange(Sequence, nullptr));
    Node* node = GetNode();
    node->SetActive(true);
    node->SetWorldPosition(position);
    node->SetRotation({});
    node->SetScale(0);
}

void GameFieldMistake::OnDestroyed() {
    SafeKill(std::exchange(Sequence, nullptr));
}

void DefaultGameFieldMistake::Show(Vec3 position) {
    ResetState(position);
    Node* node = GetNode();
    // The steps add up to 0.8 + 0.6 + 0.4 = 1.8 seconds, which TotalDuration repeats by hand, so
    // change them together.
    Sequence = engine::Sequence::Make()
                   ->Append(Tween::ScaleTo(node, 1, EntranceSeconds)->SetEase(Ease::OutBounce))
                   ->AppendInterval(StaySeconds)
                   ->Append(Tween::ScaleTo(node, 0, MistakeHideSeconds))
                   ->Join(Tween::RotateTo(node, {0, 0, 180}, MistakeHideSeconds))
                   ->SetEase(DefaultCurve())
                   ->SetLink(node);
    // Cleared before the node is destroyed, so OnDestroyed finds no sequence to kill.
    Sequence->OnComplete(this, [this] {
        Sequence = nullptr;
        GetNode()->Destroy();
    });
}

}  // namespace vellicor::game
