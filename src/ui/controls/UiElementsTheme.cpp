#include "ui/controls/UiElementsTheme.h"

#include "core/log/ELog.h"

namespace vellicor::ui::controls {

const Curve& Constants::DefaultCurve() {
    static const Curve curve = CreateCurve(0.25f, 0.1f, 0.25f, 1);
    return curve;
}

bool Logs::IsLog() {
    return ELog::IsLog(Tag);
}

}  // namespace vellicor::ui::controls
