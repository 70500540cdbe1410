/*
 * Connects themed controls to a source of colours and flags. The global source holds no data and
 * asks ThemeManager at every call, so one shared object stays right when the theme changes.
 */
#include "presentation/themes/IColorSource.h"

#include "engine/Node.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::presentation {

namespace {

class GlobalColorSource : public IColorSource {
public:
    std::optional<Color> FindColor(const std::string& key) const override {
        Color color;
        // The optional keeps a missing key apart from a colour that is stored as clear black.
        return ThemeManager::GetColorStatic(key, color) ? std::optional(color) : std::nullopt;
    }
    bool IsOn(const std::string& key) const override {
        bool state = false;
        return ThemeManager::GetStateStatic(key, state) && state;
    }
};

}  // namespace

const std::shared_ptr<const IColorSource>& IColorSource::Global() {
    static const std::shared_ptr<const IColorSource> global = std::make_shared<GlobalColorSource>();
    return global;
}

void SetColorSourceBelow(const Node& root, const std::shared_ptr<const IColorSource>& source) {
    // Users that join the tree after this call are not reached; they need a call of their own.
    for (IColorSourceUser* user : root.GetAllInChildren<IColorSourceUser>(true)) user->SetColorSource(source);
}

}  // namespace vellicor::presentation
