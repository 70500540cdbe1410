#pragma once

namespace vellicor::postcards {

// The components and settings of the screen and the popups that both postcard types share.
void InstallPostcardViewClasses();

}  // namespace vellicor::postcards
