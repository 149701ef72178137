#include "foundation/json/json.h"
#include "platform/emulated.h"

namespace kestrova::platform {

namespace {

class EmulatedAnalytics : public IAnalyticsKit {
public:
    EmulatedAnalytics(const Files& files, const std::string& name)
        : files_(files), file_("analytics-" + name + ".log") {}

    void Activate(const Settings&) override {
        Try([this] { files_.Write(file_, ""); });
    }
    void ReportEvent(const std::string& name, const Values& values) override { Note(name, values); }
    void ReportUserProfile(const Values& values) override { Note("(profile)", values); }
    void ReportRevenue(const Revenue& revenue) override {
        Note("(revenue)", {{"product", revenue.ProductId},
                           {"price", revenue.Price},
                           {"currency", revenue.Currency},
                           {"quantity", revenue.Quantity},
                           {"has_receipt", !revenue.Receipt.empty()}});
    }

private:
    void Note(const std::string& what, const Values& values) {
        Try([&] { files_.Append(file_, what + " " + ToJson(values) + "\n"); });
    }
    /// Writes to the file until the first error: a full disk must not disturb the game.
    void Try(FunctionRef<void()> write) {
        if (hasFailed_) return;
        try {
            write();
        } catch (const InputOutputError& error) {
            hasFailed_ = true;
            EngineLog::Write(LogKind::Warning, error.what());
        }
    }

    const Files& files_;
    std::string file_;
    bool hasFailed_ = false;
};

}  // namespace

std::unique_ptr<IAnalyticsKit> MakeEmulatedAnalytics(const Files& files, const std::string& name) {
    return std::make_unique<EmulatedAnalytics>(files, name);
}

}  // namespace kestrova::platform
