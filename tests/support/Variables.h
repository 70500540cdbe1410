/*
 * Sets environment variables in the constructor and puts the earlier state back in the destructor.
 * Where two of these objects set the same variable, the later one must go first, or the wrong
 * value is left behind.
 */
#pragma once

#include <cstdlib>
#include <map>
#include <optional>
#include <string>

namespace vellicor::tests {

// Sets variables of the environment while it lives.
class Variables {
public:
    explicit Variables(const std::map<std::string, std::string>& values) {
        for (const auto& [name, value] : values) {
            const char* before = std::getenv(name.c_str());
            // The old text is copied before setenv can overwrite it. Null is kept apart from an
            // empty value, so that the destructor unsets what was not set.
            _before[name] = before ? std::optional<std::string>(before) : std::nullopt;
            setenv(name.c_str(), value.c_str(), 1);
        }
    }
    ~Variables() {
        for (const auto& [name, value] : _before) {
            value ? setenv(name.c_str(), value->c_str(), 1) : unsetenv(name.c_str());
        }
    }
    Variables(const Variables&) = delete;
    Variables& operator=(const Variables&) = delete;

private:
    std::map<std::string, std::optional<std::string>> _before;
};

}  // namespace vellicor::tests
