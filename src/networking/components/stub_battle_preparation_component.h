#pragma once

#include "networking/components/mission_component.h"

namespace kestrova::networking {

/// A request that does not contact the server. Send itself raises Succeeded.
template <class T>
class NetworkOperationStub : public IAsyncOperation<T> {
public:
    explicit NetworkOperationStub(T succeededArgs) : succeededArgs_(std::move(succeededArgs)) {}
    bool Send() override {
        this->Succeeded.Raise(succeededArgs_);
        return true;
    }

private:
    T succeededArgs_;
};

/// Used in the tutorial's battles, which are fought without the server. All its requests succeed at once.
class StubBattlePreparationComponent : public IBattlePreparationComponent {
public:
    Request<EventArgs> HealSoldier(int) override { return Succeed(); }
    Request<EventArgs> ReanimateSoldier(int) override { return Succeed(); }
    Request<EventArgs> SetAirStrike(int) override { return Succeed(); }
    Request<EventArgs> ResetAirStrike() override { return Succeed(); }
    Request<EventArgs> RefillAirStrike() override { return Succeed(); }
    Request<EventArgs> RefillReanimations() override { return Succeed(); }
    Request<EventArgs> RefillHealings() override { return Succeed(); }

private:
    static Request<EventArgs> Succeed() {
        return std::make_shared<NetworkOperationStub<EventArgs>>(EventArgs());
    }
};

}  // namespace kestrova::networking
