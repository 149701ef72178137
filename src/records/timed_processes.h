#pragma once

#include "foundation/dictionary.h"
#include "foundation/game/price.h"
#include "foundation/game/soldier.h"
#include "foundation/timers/runnable.h"

namespace kestrova::model {

/// A process that the player can complete at once for gold.
class CompletableTimer : public Runnable {
public:
    using Runnable::Runnable;
    Price PriceToComplete() const;  // depends on the remaining time
};

/// The promotion of a soldier or card to the next grade. The army has at most one at a time.
class Evolution : public CompletableTimer {
public:
    explicit Evolution(Ref<QuickTimer> timer);
    bool IsActive() const { return isActive_; }

protected:
    bool isActive_;
};
class SoldierGradeEvolution : public Evolution {
public:
    SoldierGradeEvolution(Ref<QuickTimer> timer, int evolvingSoldierId)
        : Evolution(std::move(timer)), EvolvingSoldierId(evolvingSoldierId) {}
    const int EvolvingSoldierId;

protected:
    void CompleteProcess() override;
};

/// A soldier's wound and its healing time. The wound's name is None after it has healed.
class Wound : public CompletableTimer {
public:
    Wound() : Wound(WoundName::None, New<QuickTimer>()) {}
    Wound(WoundName name, Ref<QuickTimer> timer) : CompletableTimer(std::move(timer)), name_(name) {}
    WoundName Name() const { return name_; }

protected:
    void CompleteProcess() override;

private:
    WoundName name_;
};

/// The number of a soldier's trainings, and the timer of the running one.
class Training : public CompletableTimer {
public:
    Training() : Training(New<QuickTimer>(), 0) {}
    Training(Ref<QuickTimer> timer, int currentTrainingLevel,
             Dictionary<BaseParameter, int> parametersDistribution = {});

    int CurrentTrainingLevel;
    Dictionary<BaseParameter, int> ParametersDistribution;  // points that the last training added

    bool IsActive() const { return isActive_; }
    int NextTrainingLevel() const { return CurrentTrainingLevel + 1; }

protected:
    void CompleteProcess() override;

private:
    bool isActive_;
};

/// An item that disappears when its timer ends.
template <class T>
class TemporaryItem : public Runnable {
public:
    TemporaryItem(std::shared_ptr<T> item, Ref<QuickTimer> timer)
        : Runnable(std::move(timer)), Item(std::move(item)) {}
    const std::shared_ptr<T> Item;
};

}  // namespace kestrova::model
