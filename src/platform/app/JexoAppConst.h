#pragma once

namespace vellicor::platform {

// The maker's legal pages, and the id that marks a test user.
struct JexoAppConst {
    static constexpr const char* TermsUrl = "https://talvenor.example/terms";
    static constexpr const char* PrivacyUrl = "https://talvenor.example/privacy";
    static constexpr const char* TestUserId = "test_user";
};

}  // namespace vellicor::platform
