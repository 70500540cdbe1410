#include "retention/extra_pieces/board/ExtraPieceLooks.h"

#include <algorithm>

#include "game/board/PieceInfo.h"
#include "game/board/PieceLook.h"

namespace vellicor::retention {

namespace {

std::string IdOf(const std::shared_ptr<Node>& piece) {
    return piece->Get<game::PieceInfo>()->Id();
}

// What the player sees in the level and its deck.
class TakenLooks {
public:
    explicit TakenLooks(const Node& level) {
        for (const auto* piece : level.GetAllInChildren<game::PieceInfo>(true))
            _looks.push_back(game::PieceLook::ReadShape(piece->Shape()));
    }

    // Returns false if something already looks like it.
    bool TryAdd(const std::shared_ptr<Node>& piece) {
        const auto look = game::PieceLook::ReadShape(piece->Get<game::PieceInfo>()->Shape());
        const auto flipped = look.Flipped();
        const auto isConfusing = [&](const auto& other) { return look.Resembles(other) || flipped.Resembles(other); };
        if (std::ranges::any_of(_looks, isConfusing)) return false;
        _looks.push_back(look);
        return true;
    }

private:
    std::vector<game::PieceLook> _looks;
};

}  // namespace

std::vector<ExtraPiece> KeepLooksApart(const Node& level, std::span<const ExtraPiece> pieces,
                                       std::span<const std::shared_ptr<Node>> looks) {
    TakenLooks taken(level);
    // Whatever can keep its own look does, before the others choose from what is left.
    std::vector<ExtraPiece> shown(pieces.begin(), pieces.end());
    std::vector<ExtraPiece*> confusing;
    for (ExtraPiece& piece : shown) {
        if (!taken.TryAdd(piece.ViewReference)) confusing.push_back(&piece);
    }
    for (ExtraPiece* piece : confusing) {
        // Half the special level away is a piece that comes into quite another deck as itself.
        const size_t own = std::ranges::find(looks, piece->Id, IdOf) - looks.begin();
        for (size_t i = 0; i < looks.size(); ++i) {
            const std::shared_ptr<Node>& look = looks[(own + looks.size() / 2 + i) % looks.size()];
            if (!taken.TryAdd(look)) continue;
            piece->ViewReference = look;
            piece->ViewId = IdOf(look);
            break;
        }
    }
    return shown;
}

}  // namespace vellicor::retention
