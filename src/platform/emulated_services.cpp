#include "foundation/engine_log.h"
#include "platform/emulated.h"
#include "platform/delayed_calls.h"

#include <set>

namespace kestrova::platform {

namespace {

constexpr double answerSeconds = 0.5;

class EmulatedAdverts : public IAdverts {
public:
    explicit EmulatedAdverts(std::vector<VideoReport> reports) : reports_(std::move(reports)) {}

    void Initialize(const Settings&) override {
        later_.Call(answerSeconds, [this] { Initialized.Raise(); });
    }
    void Load(const std::string&) override {
        later_.Call(answerSeconds, [this] {
            isReady_ = true;
            Loaded.Raise();
        });
    }
    bool IsReady(const std::string&) const override { return isReady_; }
    void Show(const std::string&, const std::string&, const std::string&) override {
        if (!std::exchange(isReady_, false)) return NotShown.Raise("No video is loaded.");
        Displayed.Raise();
        for (const VideoReport& each : reports_)
            later_.Call(each.Seconds, [this, event = each.Event] {
                (event == VideoEvent::Watched ? Watched : Closed).Raise();
            });
    }

private:
    const std::vector<VideoReport> reports_;
    bool isReady_ = false;
    DelayedCalls later_;
};

class EmulatedNotifications : public INotifications {
public:
    bool HasChannel(const std::string& id) const override { return channels_.contains(id); }
    void AddChannel(const std::string& id, const std::string&, const std::string&) override {
        channels_.insert(id);
    }
    int Schedule(const PhoneNotification& notification) override {
        EngineLog::Write(LogKind::Log, "Notification at " + ToText(notification.At) + ": " +
                                           notification.Title + notification.Text);
        return ++lastNumber_;
    }
    void CancelAndClearAllNotifications() override {}
    std::optional<std::string> StartedWith() const override { return {}; }

private:
    std::set<std::string> channels_;
    int lastNumber_ = 0;
};

}  // namespace

std::unique_ptr<IAdverts> MakeEmulatedAdverts(std::vector<VideoReport> reports) {
    return std::make_unique<EmulatedAdverts>(std::move(reports));
}
std::unique_ptr<INotifications> MakeEmulatedNotifications() {
    return std::make_unique<EmulatedNotifications>();
}

}  // namespace kestrova::platform
