/*
 * Walks the direct children of the level's root once and sorts them by trimmed name. Additional
 * objects, background, lines and stages end up in the result; animated pieces are set up on the
 * spot; a child with another name is left alone. The helpers also add components and set masks,
 * materials and visibility, and the shader check follows when the sorting is done.
 */
#include "game/board/GroupsParser.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "app/common/EDebugUtils.h"
#include "app/common/OptionalService.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/TextExtensions.h"
#include "game/board/GlesMaterialFix.h"
#include "game/effects/AnimationFX.h"
#include "game/effects/BackAnimationFX.h"
#include "game/effects/LineAnimationFX.h"
#include "game/pieces/AdditionalPiece.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

namespace {

using Names = app::Constants::LevelGroupsName;
using Materials = std::shared_ptr<GameMaterials>;

// Makes a list of its own, so callers can change the nodes while they go over it. Destroyed
// children are left out.
std::vector<Ref<Node>> ChildrenOf(Node& node) {
    std::vector<Ref<Node>> children;
    for (const auto& child : node.Children()) {
        if (!child->IsDestroyed()) children.push_back(child);
    }
    return children;
}

void ShowInsideMask(Node& object) {
    if (auto* renderer = object.Get<SpriteRenderer>()) renderer->SetMaskInteraction(MaskInteraction::VisibleInsideMask);
}

std::vector<Ref<Node>> TakeAdditional(Node& parent) {
    auto objects = ChildrenOf(parent);
    for (const Ref<Node>& object : objects) {
        ShowInsideMask(*object);
        object->Add<AdditionalPiece>();
        object->SetActive(false);
    }
    return objects;
}

void TakeAnimatedPieces(Node& parent, const std::vector<std::string>& idsOfMatchedPieces) {
    for (const Ref<Node>& object : ChildrenOf(parent)) {
        ShowInsideMask(*object);
        object->SetActive(false);
        auto* animation = object->Get<MatchAnimationFX>();
        auto* piece = object->Get<PieceInfo>();
        // Passes true if the piece is in the saved list; objects that lack the animation or the
        // piece info are just hidden.
        if (animation && piece) animation->Initialize(std::ranges::count(idsOfMatchedPieces, piece->Id()) > 0);
    }
}

std::vector<Ref<Node>> TakeBackground(Node& parent, const Materials& materials) {
    auto objects = ChildrenOf(parent);
    for (const Ref<Node>& object : objects) {
        object->Add<BackAnimationFX>()->SetMaterials(materials);
        ShowInsideMask(*object);
    }
    return objects;
}

std::map<std::string, Ref<LineAnimationFX>> TakeLines(Node& parent, const Materials& materials) {
    std::map<std::string, Ref<LineAnimationFX>> lines;
    parent.SetActive(true);
    for (const Ref<Node>& object : ChildrenOf(parent)) {
        object->SetActive(true);
        auto* line = object->Add<LineAnimationFX>();
        line->SetPassiveMaterial(materials);
        // Trimmed, because GroupsInitializer looks lines up by exact name. Of two lines with the
        // same name the later one stays.
        lines[std::string(Trim(object->Name()))] = line;
    }
    return lines;
}

void ReportDuplicate(const std::string& group) {
    auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    std::string level = mainModel && mainModel->CurrentLevelModel ? mainModel->CurrentLevelModel->Data->ToString() : "";
    app::EDebugUtils::LogToLocalAndAnalytics("GroupsParser", "LevelModelData",
                                             "Duplicated group name: " + group + ". Duplicates merged. Level: " + level,
                                             app::GameHandledReason::invalid_value);
}

// Two children named Group 2 become one stage with the pieces of both, in the order of the
// content, and the doubling is reported.
void TakeGroup(const std::string& name, Node& parent, GroupsParser::Result& result) {
    auto& groups = result.PiecesByGroup;
    auto group = std::ranges::find(groups, name, [](const auto& entry) { return entry.first; });
    if (group == groups.end()) {
        // Inserting may move the vector's storage, so the returned iterator is taken; the old one
        // is no longer valid.
        group = groups.insert(group, {name, {}});
    } else {
        ReportDuplicate(name);
    }
    std::ranges::copy(ChildrenOf(parent), std::back_inserter(group->second));
}

}  // namespace

// Group 2 is a stage, Line Group 2 isn't. The words may stand anywhere in the name, and upper and
// lower case matter.
bool GroupsParser::IsGroupName(std::string_view name) {
    return name.find("Group") != name.npos && name.find("Line Group") == name.npos;
}

GroupsParser::Result GroupsParser::Parse(const Materials& materials, const std::vector<std::string>& idsOfMatchedPieces,
                                         int levelId) const {
    Result result;
    for (const Ref<Node>& child : ChildrenOf(*_levelRoot)) {
        const std::string name(Trim(child->Name()));
        // The exact names are tested first, so one that contained Group would still not become a
        // stage.
        if (name == Names::AdditionalObjectName) {
            result.AdditionalGroup = TakeAdditional(*child);
        } else if (name == Names::AnimatedPiecesName) {
            TakeAnimatedPieces(*child, idsOfMatchedPieces);
        } else if (name == Names::BackgroundObjectName) {
            result.BackgroundObjects = TakeBackground(*child, materials);
        } else if (name == Names::LinesObjectName) {
            result.Lines = TakeLines(*child, materials);
        } else if (IsGroupName(name)) {
            TakeGroup(name, *child, result);
        }
    }
    app::OptionalService<GlesMaterialFix>().UpdateShadersForLevel(*_levelRoot, levelId);
    return result;
}

}  // namespace vellicor::game
