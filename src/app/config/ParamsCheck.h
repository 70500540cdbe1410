#pragma once

#include <string>

namespace vellicor::app {

// Puts right what an object of the remote configuration has out of range, and reports it, each field once a run.
//
//     void Validate(const SoftPiecesParams& defaults) {
//         ParamsCheck check("soft_pieces", "SoftPiecesParams");
//         check.Range("contourless", Contourless, defaults.Contourless, 0, 1);
class ParamsCheck {
public:
    ParamsCheck(std::string source, std::string className)
        : _source(std::move(source)), _className(std::move(className)) {}
    void Range(const char* field, int& value, int defaultValue, int lowest, int highest) const;

private:
    std::string _source, _className;
};

}  // namespace vellicor::app
