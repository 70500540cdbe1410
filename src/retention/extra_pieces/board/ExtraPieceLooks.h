#pragma once

#include <span>

#include "retention/extra_pieces/pieces/ExtraPiecesSelection.h"

namespace vellicor::retention {

// Sees to it that no extra piece can be taken for a piece of the level, nor for another extra one: it then shows one of
// `looks`, which are those of all pieces of its special level. It still counts as the same piece.
std::vector<ExtraPiece> KeepLooksApart(const Node& level, std::span<const ExtraPiece> pieces,
                                       std::span<const std::shared_ptr<Node>> looks);

}  // namespace vellicor::retention
