#include "engine/tween/tween.h"

namespace kestrova {

enum class Kind : std::uint8_t { Move, Turn, Resize, Shake, Vary };

/// A tween that runs on its object.
class RunningTween {
public:
    RunningTween(Kind kind, SceneObject& object, Tween how)
        : What(kind), How(std::move(how)), Target(object) {}
    virtual ~RunningTween() = default;

    // Sets the start value, as the object may be drawn before the first step.
    virtual void Prepare() {}
    virtual float Begin() = 0;           // reads the start value and returns the distance, for Speed
    virtual void Show(float share) = 0;  // `share` from 0 to 1; 1 sets exactly the end value
    virtual void UndoOffset() {}         // called when the tween is stopped

    double Now() const { return How.IsRealTime ? GameClock().RealNow : GameClock().Now; }
    void Advance();
    void Stop() {
        if (!std::exchange(IsOver, true)) UndoOffset();
    }
    /// Calls `step`. If it throws, the tween ends.
    void Run(void (RunningTween::*step)()) {
        if (!RunGuarded([&] { (this->*step)(); },
                        [&] { return fmt::format("tween {} of {}", How.Name, Target.Path()); }))
            Stop();
    }
    bool IsReplacedBy(const RunningTween& other) const {
        const bool isOneOfMany = What == Kind::Vary && How.Name.empty();
        return What == other.What && How.Name == other.How.Name && !isOneOfMany;
    }

    const Kind What;
    Tween How;
    SceneObject& Target;
    double Start = 0;  // when the motion starts, after the delay
    bool HasBegun = false;
    bool IsOver = false;
};

void RunningTween::Advance() {
    const double passed = Now() - Start;
    if (passed < 0) return;
    if (!std::exchange(HasBegun, true)) {
        const float distance = Begin();
        if (How.Speed > 0) How.Time = distance / How.Speed;
        if (How.Started) How.Started();
        if (IsOver) return;
    }
    const bool ends = passed >= How.Time;
    Show(ends ? 1 : Eased(How.Ease, static_cast<float>(passed) / How.Time));
    if (!IsOver && How.Step) How.Step();
    if (IsOver || !ends) return;
    IsOver = true;
    if (How.Done) How.Done();
}

namespace {

class Moving : public RunningTween {
public:
    Moving(SceneObject& object, glm::vec3 to, Tween how)
        : RunningTween(Kind::Move, object, std::move(how)), to_(to) {}
    float Begin() override {
        from_ = How.IsLocal ? Target.Local().Position : Target.World().Position;
        return glm::distance(from_, to_);
    }
    void Show(float share) override {
        const glm::vec3 place = share == 1 ? to_ : glm::mix(from_, to_, share);
        if (How.IsLocal) Target.SetLocalPosition(place);
        else Target.SetPosition(place);
    }

private:
    glm::vec3 from_{0}, to_;
};

class MovingAlong : public RunningTween {
public:
    MovingAlong(SceneObject& object, const Path& path, Tween how)
        : RunningTween(Kind::Move, object, std::move(how)), path_(path) {}
    float Begin() override { return path_.Length(); }
    void Show(float share) override {
        constexpr float near = 0.01f;
        const glm::vec3 place = path_.Along(share),
                        ahead = path_.Along(share + near) - path_.Along(share - near);
        const bool turns = How.FacesPath && glm::length(ahead) > 1e-5f;
        if (How.IsLocal) {
            Target.SetLocalPosition(place);
            if (turns) Target.SetLocalRotation(LookAlong(ahead));
        } else {
            Target.SetPosition(place);
            if (turns) Target.SetRotation(LookAlong(ahead));
        }
    }

private:
    Path path_;
};

class Turning : public RunningTween {
public:
    Turning(SceneObject& object, glm::quat to, Tween how)
        : RunningTween(Kind::Turn, object, std::move(how)), to_(to) {}
    float Begin() override {
        from_ = How.IsLocal ? Target.Local().Rotation : Target.World().Rotation;
        return glm::degrees(2 * std::acos(std::min(1.f, std::abs(glm::dot(from_, to_)))));
    }
    void Show(float share) override {
        const glm::quat turned = share == 1 ? to_ : glm::slerp(from_, to_, share);
        if (How.IsLocal) Target.SetLocalRotation(turned);
        else Target.SetRotation(turned);
    }

private:
    glm::quat from_{1, 0, 0, 0}, to_;
};

class Resizing : public RunningTween {
public:
    Resizing(SceneObject& object, glm::vec3 to, Tween how)
        : RunningTween(Kind::Resize, object, std::move(how)), to_(to) {}
    float Begin() override {
        from_ = Target.Local().Scale;
        return glm::distance(from_, to_);
    }
    void Show(float share) override { Target.SetLocalScale(share == 1 ? to_ : glm::mix(from_, to_, share)); }

private:
    glm::vec3 from_{1}, to_;
};

/// Adds an offset to the object's position, and removes the offset of the previous frame.
class Shaking : public RunningTween {
public:
    Shaking(SceneObject& object, glm::vec3 amount, Tween how)
        : RunningTween(Kind::Shake, object, std::move(how)), amount_(amount) {
        How.Ease = Ease::Linear;
    }
    float Begin() override { return 0; }
    void Show(float share) override {
        const float seconds = share * How.Time;
        // Frequencies without a common period look random, but are the same each time.
        const glm::vec3 swing{std::sin(seconds * 83), std::sin(seconds * 61 + 1), std::sin(seconds * 97 + 2)};
        Put(amount_ * swing * (1 - share));
    }
    void UndoOffset() override { Put(glm::vec3(0)); }

private:
    void Put(glm::vec3 offset) {
        Target.SetLocalPosition(Target.Local().Position + offset - std::exchange(offset_, offset));
    }
    glm::vec3 amount_, offset_{0};
};

class Varying : public RunningTween {
public:
    Varying(SceneObject& object, float from, float to, std::function<void(float)> set, Tween how)
        : RunningTween(Kind::Vary, object, std::move(how)), from_(from), to_(to), set_(std::move(set)) {}
    void Prepare() override { set_(from_); }
    float Begin() override { return std::abs(to_ - from_); }
    void Show(float share) override { set_(share == 1 ? to_ : from_ + (to_ - from_) * share); }

private:
    float from_, to_;
    std::function<void(float)> set_;
};

}  // namespace

std::vector<Tweens*> Tweens::moving_;

void Tweens::Move(SceneObject& object, glm::vec3 to, Tween how) {
    Start(object, std::make_shared<Moving>(object, to, std::move(how)));
}
void Tweens::MoveAlong(SceneObject& object, const Path& path, Tween how) {
    Start(object, std::make_shared<MovingAlong>(object, path, std::move(how)));
}
void Tweens::Turn(SceneObject& object, glm::quat to, Tween how) {
    Start(object, std::make_shared<Turning>(object, to, std::move(how)));
}
void Tweens::Resize(SceneObject& object, glm::vec3 to, Tween how) {
    Start(object, std::make_shared<Resizing>(object, to, std::move(how)));
}
void Tweens::Shake(SceneObject& object, glm::vec3 amount, Tween how) {
    Start(object, std::make_shared<Shaking>(object, amount, std::move(how)));
}
void Tweens::Vary(SceneObject& object, float from, float to, std::function<void(float)> set, Tween how) {
    Start(object, std::make_shared<Varying>(object, from, to, std::move(set), std::move(how)));
}

void Tweens::Start(SceneObject& object, std::shared_ptr<RunningTween> tween) {
    if (!object.IsActive()) {
        EngineLog::Write(LogKind::Warning,
                         fmt::format("A tween \"{}\" cannot start on the inactive object {}", tween->How.Name,
                                     object.Path()));
        return;
    }
    Handle<Tweens> host = object.Get<Tweens>();
    if (!host) host = object.Add<Tweens>();
    for (const auto& each : host->running_)
        if (each->IsReplacedBy(*tween)) each->Stop();
    tween->Start = tween->Now() + tween->How.Delay;
    host->running_.push_back(tween);
    if (std::ranges::find(moving_, host.Get()) == moving_.end()) moving_.push_back(host.Get());
    if (tween->How.Delay <= 0) tween->Run(&RunningTween::Prepare);
}

void Tweens::Stop(SceneObject& object, std::string_view name) {
    const Handle<Tweens> host = object.Get<Tweens>();
    if (!host) return;
    for (const auto& each : host->running_)
        if (name.empty() || each->How.Name == name) each->Stop();
}

bool Tweens::IsRunning(const SceneObject& object, std::string_view name) {
    const Handle<Tweens> host = object.Get<Tweens>();
    return host && std::ranges::any_of(host->running_, [&](const auto& each) {
               return !each->IsOver && each->How.Name == name;
           });
}

void Tweens::Disabled() {
    for (const auto& each : running_) each->Stop();
    std::ranges::replace(moving_, this, nullptr);
}

// Handlers may start and stop tweens and destroy objects. So both lists only grow during their loops, and new tweens
// run from the next frame on.
void Tweens::StepAll() {
    std::erase_if(moving_, [](const Tweens* each) { return !each || each->running_.empty(); });
    for (std::size_t i = 0, count = moving_.size(); i < count; ++i)
        if (moving_[i]) moving_[i]->Advance();
}

void Tweens::Advance() {
    std::erase_if(running_, [](const auto& each) { return each->IsOver; });
    for (std::size_t i = 0, count = running_.size(); i < count; ++i)
        if (!running_[i]->IsOver) running_[i]->Run(&RunningTween::Advance);
}

}  // namespace kestrova
