#include "battle/screens/progress_multiwave_view.h"

#include "engine/templates/register_component.h"

#include <numeric>

namespace kestrova::battle {

REGISTER_COMPONENT(WavePointView)
REGISTER_COMPONENT(ProgressMultiwaveView)

void WavePointView::Show(int number, bool isLast, State state) {
    Number->Text = std::to_string(number);
    Number->Color = Color::Named(state == State::Fought ? "ink" : state == State::Next ? "amber" : "paper");
    Number->Object().SetActive(!isLast);
    Finish->SetActive(isLast);
    Filled->SetActive(state == State::Fought);
}

void ProgressMultiwaveView::Initialize(int wavesCount, int currentWave) {
    constexpr float frame = 4;  // width of the background's border
    const float length = DistanceBetweenPoints * float(wavesCount - 1);
    Background->Width = length;
    Foreground->Width = std::max(length - frame, 0.f);
    Object().Get<Slider>()->Set(wavesCount > 1 ? float(currentWave - 1) / float(wavesCount - 1) : 0);
    std::vector<int> numbers(std::size_t(wavesCount), 0);
    std::iota(numbers.begin(), numbers.end(), 1);
    FillRows<WavePointView>(*Points, Point, numbers, [&](WavePointView& point, int number) {
        using enum WavePointView::State;
        point.Show(number, number == wavesCount,
                   number < currentWave    ? Fought
                   : number == currentWave ? Next
                                           : Later);
        point.Object().SetLocalPosition({DistanceBetweenPoints * float(number - 1) - length / 2, 0, 0});
    });
}

}  // namespace kestrova::battle
