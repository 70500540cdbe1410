#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/Node.h"

namespace vellicor::game {

class GameMaterials;
class LineAnimationFX;

// Sorts the objects of a level's content by what they are for, and makes them ready for the board.
class GroupsParser {
public:
    struct Result {
        std::vector<Ref<Node>> AdditionalGroup;
        std::vector<Ref<Node>> BackgroundObjects;
        std::map<std::string, Ref<LineAnimationFX>> Lines;
        std::vector<std::pair<std::string, std::vector<Ref<Node>>>> PiecesByGroup;  // in the order of the content
    };

    explicit GroupsParser(Node* levelRoot) : _levelRoot(levelRoot) {}
    Result Parse(const std::shared_ptr<GameMaterials>& gameMaterials,
                 const std::vector<std::string>& idsOfMatchedPieces, int levelId) const;

    static bool IsGroupName(std::string_view name);  // of a child that holds the pieces of a stage

private:
    Node* _levelRoot;
};

}  // namespace vellicor::game
