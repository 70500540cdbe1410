#pragma once

#include "engine/assets/Template.h"

namespace vellicor::game {

// Another marker for pieces that were let go at a wrong place, if a variant brings one.
class GameFieldMistakeOverrideProvider : public Object {
public:
    void SetTemplate(std::shared_ptr<engine::Template> marker) { _template = std::move(marker); }
    void ResetTemplate() { _template = nullptr; }
    const std::shared_ptr<engine::Template>& Template() const { return _template; }

private:
    std::shared_ptr<engine::Template> _template;
};

}  // namespace vellicor::game
