// The list of cards from frame_bench.cpp in Dear ImGui, if libimgui-dev is installed.
#if __has_include(<imgui.h>)

#include <benchmark/benchmark.h>
#include <imgui.h>

#include <algorithm>
#include <cmath>

namespace {

void ShowCard(int index) {
    const float top = float(index) * 100;
    const ImTextureID picture = ImGui::GetIO().Fonts->TexID;
    ImGui::SetCursorPos({0, top});
    ImGui::Image(picture, {600, 96});
    ImGui::SetCursorPos({10, top + 10});
    ImGui::Image(picture, {64, 64});
    float place = 10;
    for (const char* text : {"Sergeant Miller", "Level 7", "1,234"}) {
        ImGui::SetCursorPos({100, top + place});
        ImGui::TextUnformatted(text);
        place += 24;
    }
}

/// ImGui's way for long lists is a clipper, which needs the height of a card.
void PeerImGuiListOfCards(benchmark::State& state) {
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {1280, 720};
    io.IniFilename = nullptr;
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
    io.Fonts->SetTexID(reinterpret_cast<ImTextureID>(1));
    const int count = int(state.range(0));
    const bool isScrolled = state.range(1), isClipped = state.range(2);
    float way = 0;
    for ([[maybe_unused]] auto _ : state) {
        io.DeltaTime = 0.016f;
        ImGui::NewFrame();
        ImGui::SetNextWindowSize({600, 700});
        ImGui::Begin("List", nullptr, ImGuiWindowFlags_NoDecoration);
        if (isScrolled) ImGui::SetScrollY((way = std::fmod(way + 0.001f, 1.f)) * ImGui::GetScrollMaxY());
        if (isClipped) {
            ImGuiListClipper clipper;
            clipper.Begin(count, 100);
            while (clipper.Step())
                for (int i = clipper.DisplayStart; i < clipper.DisplayEnd; ++i) ShowCard(i);
        } else {
            for (int i = 0; i < count; ++i) ShowCard(i);
        }
        ImGui::End();
        ImGui::Render();
    }
    state.counters["quads"] = double(ImGui::GetDrawData()->TotalIdxCount) / 6;
    state.SetLabel(std::string(isScrolled ? "scrolled" : "unchanged") + (isClipped ? ", clipped" : ""));
    ImGui::DestroyContext();
}
BENCHMARK(PeerImGuiListOfCards)->ArgsProduct({{200, 5000}, {0, 1}, {0, 1}})->Unit(benchmark::kMillisecond);

}  // namespace

#endif
