#pragma once

#include "foundation/dictionary.h"
#include "foundation/game/price.h"
#include "foundation/game/soldier.h"
#include "foundation/timers/runnable.h"

namespace kestrova::model {

/// What takes its time, or some gold.
class CompletableTimer : public Runnable {
public:
    using Runnable::Runnable;
    Price PriceToComplete() const;  // for the time that remains
};

/// The one thing in the army that rises a grade: a soldier or a card.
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

/// What keeps a soldier in the hospital. It has no name once it has healed.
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

/// A soldier's trainings: the one that runs, if any, and how many there were.
class Training : public CompletableTimer {
public:
    Training() : Training(New<QuickTimer>(), 0) {}
    Training(Ref<QuickTimer> timer, int currentTrainingLevel,
             Dictionary<BaseParameter, int> parametersDistribution = {});

    int CurrentTrainingLevel;
    Dictionary<BaseParameter, int> ParametersDistribution;  // what the last one added

    bool IsActive() const { return isActive_; }
    int NextTrainingLevel() const { return CurrentTrainingLevel + 1; }

protected:
    void CompleteProcess() override;

private:
    bool isActive_;
};

/// Something that vanishes when its time is over.
template <class T>
class TemporaryItem : public Runnable {
public:
    TemporaryItem(std::shared_ptr<T> item, Ref<QuickTimer> timer)
        : Runnable(std::move(timer)), Item(std::move(item)) {}
    const std::shared_ptr<T> Item;
};

}  // namespace kestrova::model
