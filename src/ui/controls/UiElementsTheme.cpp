/*
 * Forwards to the kit's default curve and to the log switch for its tag.
 */
#include "ui/controls/UiElementsTheme.h"

#include "core/log/ELog.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui::controls {

const Curve& Constants::DefaultCurve() {
    return Curves::Default();
}

bool Logs::IsLog() {
    return ELog::IsLog(Tag);
}

}  // namespace vellicor::ui::controls
