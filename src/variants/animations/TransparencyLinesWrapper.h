#pragma once

#include <optional>
#include <vector>

#include "game/effects/LevelAnimations.h"

namespace vellicor::variants {

// How visible the lines around the places of each stage are, in percent: a file that the developer tools edit.
class TransparencyLinesConfigProvider {
public:
    static constexpr const char* FileName = "transparency_lines_config.json";
    using Percents = std::vector<int>;

    std::optional<Percents> GetConfig() { return Load(); }
    std::optional<Percents> Load();  // a file with full visibility is made if there is none
    void Save(const Percents& config);

private:
    static std::string Path();
};

class TransparencyLinesWrapper : public Object, public game::ILineTransparency {
public:
    // From 0 to 1; stages count from 1. The file is read once.
    float GetTransparencyForStage(int stage) override;

private:
    std::optional<std::vector<int>> _percents;
};

}  // namespace vellicor::variants
