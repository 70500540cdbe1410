/*
 * Sorts the drawable pieces of a level's node tree by texture, and chooses which to hide next and
 * whose picture each one shows. Parse returns plain pointers into the tree, so its result must not
 * outlive the level. Each ExtraPiece and each look holds a detached copy instead. New and restored
 * selections are built by the same helper, and CopyLooks reads the textures off their copies.
 */
#include "retention/extra_pieces/pieces/ExtraPiecesSelection.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/common/Constants.h"
#include "app/common/EDebugUtils.h"
#include "core/extensions/StableSort.h"
#include "core/extensions/TextExtensions.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Texture.h"
#include "game/board/GroupsParser.h"
#include "game/board/LevelSizing.h"
#include "game/board/PieceInfo.h"
#include "game/pieces/PieceGroup.h"

namespace vellicor::retention {

namespace {

using PieceList = ExtraPiecesGroupsParser::PieceList;

// The picture comes from view, while the id that counts, the number and the time id come from
// data. Both are the same piece unless the picture is borrowed.
ExtraPiece MakeExtraPiece(const game::PieceInfo& view, const game::PieceInfo& data, Vec2 levelSize) {
    return {view.GetNode()->CopyDetached(), view.Id(), data.Id(), data.Number(), data.IdByTime(), levelSize};
}

// Works on its own copy of the list, so the level's lists stay whole. For pieces a, b, c and the
// id b it leaves b if keepListed is true, otherwise a and c.
PieceList FilterPieces(PieceList pieces, std::span<const std::string> ids, bool keepListed) {
    std::erase_if(pieces, [&](auto* piece) { return (std::ranges::count(ids, piece->Id()) > 0) != keepListed; });
    return pieces;
}

game::PieceInfo* FindPiece(const PieceList& pieces, const std::string& id) {
    const auto found = std::ranges::find(pieces, id, &game::PieceInfo::Id);
    return found == pieces.end() ? nullptr : *found;
}

void ReportOwnView(int levelId, const game::PieceInfo& piece) {
    app::EDebugUtils::LogToLocalAndAnalytics(
        fmt::format("level-{}", levelId), "select_fake",
        fmt::format("can't select fake view for piece {}; original view will be used", piece.Id()),
        app::GameHandledReasonClient::logic_error);
}

}  // namespace

ExtraPiecesGroupsParser::Result ExtraPiecesGroupsParser::Parse(const Node& level) {
    Result result{.LevelSize = MeasureLevel(level)};
    std::vector<std::string> atlases;
    for (const auto& group : level.Children()) {
        if (!game::GroupsParser::IsGroupName(Trim(group->Name()))) continue;
        for (game::PieceInfo* piece : group->GetAllInChildren<game::PieceInfo>()) {
            const auto* renderer = piece->Get<SpriteRenderer>();
            // A piece without a sprite has no texture to be sorted by. CopyLooks also relies on
            // this check, as it reads renderer and sprite of every piece without testing them.
            if (game::PieceGroup::IsDecoration(piece->GetNode()->Name()) || !renderer || !renderer->GetSprite()) {
                continue;
            }
            const std::string& atlas = renderer->GetSprite()->GetTexture()->Name();
            // Both lists grow together, so a position in one fits the other. A name that is not
            // found yields the current size, which is just the index that the new entry gets.
            const auto index = static_cast<size_t>(std::ranges::find(atlases, atlas) - atlases.begin());
            if (index == atlases.size()) {
                atlases.push_back(atlas);
                result.PiecesByAtlases.emplace_back();
            }
            result.PiecesByAtlases[index].push_back(piece);
            result.Pieces.push_back(piece);
        }
    }
    return result;
}

Vec2 ExtraPiecesGroupsParser::MeasureLevel(const Node& level) {
    std::vector<Ref<Node>> background;
    for (const auto& child : level.Children()) {
        if (Trim(child->Name()) != app::Constants::LevelGroupsName::BackgroundObjectName) continue;
        background.insert(background.end(), child->Children().begin(), child->Children().end());
    }
    return game::LevelSizeCalculator::Compute(background);
}

std::vector<ExtraPiece> SelectExtraPieces(const ExtraPiecesGroupsParser::Result& level, int levelId,
                                          std::span<const std::string> completedIds, int count) {
    // With at least one piece there is at least one atlas, so the iterator to the largest can be
    // dereferenced below.
    if (level.Pieces.empty()) return {};
    std::vector<PieceList> remaining;
    for (const PieceList& atlas : level.PiecesByAtlases) remaining.push_back(FilterPieces(atlas, completedIds, false));
    // The atlas with the most missing pieces becomes the main one, the first among equals. At this
    // point remaining has the same order as PiecesByAtlases, so the offset finds the full list of
    // that atlas, whose collected pieces can lend their pictures. This must therefore come before
    // the erasing and sorting.
    const auto main = std::ranges::max_element(remaining, {}, &PieceList::size);
    const PieceList lenders = FilterPieces(level.PiecesByAtlases[main - remaining.begin()], completedIds, true);

    std::vector<ExtraPiece> selected;
    for (game::PieceInfo* piece : *main) {
        if (std::ssize(selected) < count) selected.push_back(MakeExtraPiece(*piece, *piece, level.LevelSize));
    }
    remaining.erase(main);
    // Atlases with the fewest missing pieces come first and are used up first. Empty ones add
    // nothing.
    StableSortBy(remaining, [](const PieceList& atlas) { return atlas.size(); });
    auto lender = lenders.begin();
    for (const PieceList& atlas : remaining) {
        for (game::PieceInfo* piece : atlas) {
            // Tested before borrowing, so a main atlas that has enough pieces causes no report.
            if (std::ssize(selected) >= count) return selected;
            // Each collected piece lends its picture once. If 3 are wanted and the main atlas has
            // 1 missing and 1 collected, the second piece borrows, while the third shows its own
            // picture and is reported.
            const bool canBorrow = lender != lenders.end();
            if (!canBorrow) ReportOwnView(levelId, *piece);
            selected.push_back(MakeExtraPiece(canBorrow ? **lender++ : *piece, *piece, level.LevelSize));
        }
    }
    // Holds fewer than count if the level has too few pieces left, and nothing if all are
    // collected.
    return selected;
}

std::vector<ExtraPiece> RestoreExtraPieces(const ExtraPiecesGroupsParser::Result& level,
                                           std::span<const savedata::SelectedPieceData> selection) {
    std::vector<ExtraPiece> restored;
    for (const auto& [viewId, dataId] : selection) {
        const game::PieceInfo *view = FindPiece(level.Pieces, viewId), *data = FindPiece(level.Pieces, dataId);
        // Both are needed, as a borrowed picture has two different ids. The rest is still
        // restored, so the result can be shorter than the selection.
        if (view && data) {
            restored.push_back(MakeExtraPiece(*view, *data, level.LevelSize));
            continue;
        }
        app::EDebugUtils::LogToLocalAndAnalytics(
            "selection", "selection",
            fmt::format("can't load selected piece[{}:{}]; pieceView {}; pieceData {}", viewId, dataId,
                        view ? "ok" : "null", data ? "ok" : "null"),
            app::GameHandledReason::invalid_value);
    }
    return restored;
}

std::vector<std::shared_ptr<Node>> CopyLooks(const ExtraPiecesGroupsParser::Result& level,
                                             std::span<const ExtraPiece> selected) {
    const auto textureOf = [](const Node& piece) { return piece.Get<SpriteRenderer>()->GetSprite()->GetTexture(); };
    std::vector<std::shared_ptr<Node>> looks;
    for (const game::PieceInfo* piece : level.Pieces) {
        const Node& picture = *piece->GetNode();
        // Collected pieces and the selected ones themselves pass too if their texture is in use.
        // With an empty selection none does.
        const bool isThere = std::ranges::any_of(
            selected, [&](const ExtraPiece& other) { return textureOf(*other.ViewReference) == textureOf(picture); });
        if (isThere) looks.push_back(picture.CopyDetached());
    }
    return looks;
}

}  // namespace vellicor::retention
