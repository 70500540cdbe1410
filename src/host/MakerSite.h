#pragma once

namespace vellicor::host {

// The maker's shipped addresses lie under the reserved domain ".example", where a browser finds nothing. From this
// call on the desktop shows these pages itself: the credits for the licences, and a notice for the others.
void StandInForMakerSite();

}  // namespace vellicor::host
