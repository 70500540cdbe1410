/*
 * Offers typed metric operations and reduces them to calls that carry only texts. The templates
 * turn a number, an enum or a text into its text form and pass it to a protected virtual method,
 * which the Android class sends to the native side. Initialize must run before the other
 * operations of that class.
 */
#pragma once

#include "core/di/EInitializeBase.h"
#include "platform/metrics/Metric.h"

namespace vellicor::platform {

// Named figures about how the game is used, kept and sent by the native side.
class IJexoMetrics {
public:
    virtual ~IJexoMetrics() = default;
    virtual void RegisterMetrics(const std::vector<Metric>& metrics) = 0;
    virtual void UnregisterMetric(const std::string& key) = 0;
    // A template can't be virtual, so the conversion happens here and an implementation overrides
    // only Increment, which takes the finished text.
    template <class T>
    void IncrementMetric(const std::string& key, const T& increment) {
        Increment(key, MetricText(increment));
    }
    template <class T>
    void SetMetric(const std::string& key, const T& value) {
        Set(key, MetricText(value));
    }
    virtual void ResetMetrics() = 0;

protected:
    virtual void Increment(const std::string& key, const std::string& increment) = 0;
    virtual void Set(const std::string& key, const std::string& value) = 0;
};

class JexoMetrics : public Object, public virtual IEInitialize, public IJexoMetrics {
public:
    static constexpr const char* Tag = "[metrics]";

    bool IsInitialized() const override { return _isInitialized; }
    void Initialize() override;

    void RegisterMetrics(const std::vector<Metric>& metrics) override;
    void UnregisterMetric(const std::string& key) override;
    void ResetMetrics() override;

protected:
    void Increment(const std::string& key, const std::string& increment) override;
    void Set(const std::string& key, const std::string& value) override;

private:
    // Throws ENotInitializedException until Initialize has run. The order of args is the order in
    // which the native method gets them, after the tag.
    void Call(const char* method, const std::vector<std::string>& args = {}) const;

    bool _isInitialized = false;
};

}  // namespace vellicor::platform
