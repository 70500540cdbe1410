/*
 * Declares paired steps for texts and themes: install first, then start once the services they use
 * are bound.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::start {

// Languages, fonts and themes.

void InstallTexts(core::ContextBase& context);
void StartTexts(core::ContextBase& context);
void InstallThemes(core::ContextBase& context);
void StartThemes(core::ContextBase& context);

}  // namespace vellicor::start
