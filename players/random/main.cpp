// Plays the whole game at random, including its server, and prints each fault with the shortest way to repeat it.
#include "players/random/player.h"
#include "startup/crash_handler.h"

#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <iostream>
#include <regex>
#include <sstream>

using namespace kestrova;
using namespace kestrova::random_player;

namespace {

constexpr const char* help =
    "build/dev/random-player      plays at random, and prints each fault with the shortest way to it\n"
    "  --minutes N                how long to play (10)\n"
    "  --processes N              number of players at the same time (1)\n"
    "  --seed N                   seed of the first player; each further player has the next number\n"
    "  --players N                total number of players; --minutes is then ignored\n"
    "  --deeds N                  number of actions of each player (500)\n"
    "  --start fresh|army|late    what new players own (by default all three in turn)\n"
    "  --as desktop|android|iphone  the emulated device (by default all three in turn)\n"
    "  --way FILE                 repeats the actions in this file, one a line; needs their --seed\n";

struct Options {
    double Minutes = 10;
    int Processes = 1, Players = 0, Deeds = 500;
    unsigned Seed = std::random_device()() % 1'000'000;
    std::string Start, Machine, Way;
};

using Time = std::chrono::steady_clock;
using Lines = std::vector<std::string>;

/// All actions of one player since the first start of the game, and the fault that they caused.
struct Story {
    unsigned Seed = 0;
    Role Who;
    Lines Deeds;
    std::string Fault = {};  // empty if there was no fault
};

std::string ReadText(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}
Lines ReadLines(const std::filesystem::path& file) {
    Lines lines;
    std::ifstream text(file);
    for (std::string line; std::getline(text, line);)
        if (const std::size_t start = line.find_first_not_of(' '); start != line.npos)
            lines.push_back(line.substr(start));
    return lines;
}

/// A fault's text without its numbers, so that equal faults can be recognised.
std::string KindOf(const std::string& fault) {
    constexpr std::size_t longest = 200;
    const std::string kind = std::regex_replace(fault, std::regex("0x[0-9a-f]+|[0-9]+"), "#");
    return kind.substr(0, std::min({kind.find(" the game says"), kind.find(", bought something"), longest}));
}

// ---- one player ---------------------------------------------------------------------------------------------------

enum Ending : std::uint8_t { Peace, LeftTheGame = 10, Complained = 11 };

/// Mind: chooses the next action; empty ends the game. Judge: is this fault worth reporting?
using Mind = std::function<std::string(Player&, std::size_t deedsDone)>;
using Judge = std::function<bool(const std::string& fault)>;

/// Ends the process if the next action hangs. Processor time is counted, because the machine may be busy.
void LimitWork() {
    constexpr itimerval longestDeed{.it_interval = {}, .it_value = {.tv_sec = 60, .tv_usec = 0}};
    setitimer(ITIMER_PROF, &longestDeed, nullptr);
}

/// One start of the game in a process of its own, so that only its files survive.
[[noreturn]] void StartGame(const Story& story, const Mind& mind, const Judge& isWorthReporting) {
    const std::filesystem::path& folder = story.Who.Folder;
    prctl(PR_SET_PDEATHSIG, SIGKILL);  // ends with its parent process
    if (!std::freopen((folder / "stderr").c_str(), "w", stderr)) _exit(Complained);
    startup::InstallCrashHandler();
    const auto complain = [&](const std::string& fault) {
        const bool isOnlySaid = fault.starts_with("in the log");
        if (isWorthReporting(fault)) std::ofstream(folder / "fault") << fault;
        else if (isOnlySaid) return;
        _exit(Complained);
    };
    std::size_t done = ReadLines(folder / "deeds").size();
    const std::string time = ReadText(folder / "time");
    ManualClock clock(time.empty() ? DateTime::Of(2026, 1, 1) + TimeSpan::Days(story.Seed % 365)
                                   : DateTime{std::stoll(time)});
    bool hasLeft = false;
    {
        LimitWork();
        Player player(story.Who, story.Seed + unsigned(done), clock, complain);
        for (std::string deed; !hasLeft && !(deed = mind(player, done)).empty(); ++done) {
            std::ofstream(folder / "deeds", std::ios::app) << deed << std::endl;
            std::ofstream(folder / "time") << clock.Now.Ticks;
            LimitWork();
            player.Do(deed);
            hasLeft = player.HasLeft();
        }
    }
    _exit(hasLeft ? LeftTheGame : Peace);
}

std::string DescribeCrash(int status, const std::filesystem::path& folder) {
    const std::string said = ReadText(folder / "stderr");
    std::size_t start = said.find("Where it was:");
    if (start == said.npos) start = said.find("SUMMARY:");
    if (start == said.npos) start = said.size() - std::min<std::size_t>(said.size(), 500);
    return Format("a crash, {0}: {1}", WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "an early end",
                  said.substr(start, 800));
}

/// Plays from the first start of the game to the last and stores the actions and the fault in `story`.
void Live(Story& story, const Mind& mind, const Judge& isWorthReporting) {
    const TempFolder folder;
    story.Who.Folder = folder.Path;
    for (bool goesOn = true; goesOn;) {
        const pid_t child = fork();
        if (child == 0) StartGame(story, mind, isWorthReporting);
        int status = 0;
        waitpid(child, &status, 0);
        const int code = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
        goesOn = code == LeftTheGame || (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);
        if (goesOn || code == Peace) continue;
        story.Fault =
            code == Complained ? ReadText(folder.Path / "fault") : DescribeCrash(status, folder.Path);
        if (!isWorthReporting(story.Fault)) story.Fault.clear();
    }
    story.Deeds = ReadLines(folder.Path / "deeds");
}

// ---- shortening the way to a fault --------------------------------------------------------------------------------

bool HappensAgain(const Story& story, const Lines& deeds) {
    Story again{.Seed = story.Seed, .Who = story.Who, .Deeds = {}};
    const auto read = [&](Player&, std::size_t done) { return done < deeds.size() ? deeds[done] : ""; };
    const auto isTheSame = [&](const std::string& fault) { return KindOf(fault) == KindOf(story.Fault); };
    Live(again, read, isTheSame);
    return !again.Fault.empty();
}

/// First tries whether the last actions are enough. Then removes large and smaller parts as long as the same fault
/// occurs.
void Shorten(Story& story) {
    const Time::time_point end = Time::now() + std::chrono::minutes(4);
    for (std::size_t count = 4; count < story.Deeds.size(); count *= 2) {
        const Lines last(story.Deeds.end() - std::ptrdiff_t(count), story.Deeds.end());
        if (HappensAgain(story, last)) story.Deeds = last;
    }
    for (std::size_t part = (story.Deeds.size() + 1) / 2; part > 0; part /= 2)
        for (std::size_t at = 0; at < story.Deeds.size() && Time::now() < end;) {
            Lines rest = story.Deeds;
            const auto first = rest.begin() + std::ptrdiff_t(at);
            rest.erase(first, first + std::ptrdiff_t(std::min(part, rest.size() - at)));
            if (HappensAgain(story, rest)) story.Deeds = rest;
            else at += part;
        }
}

void Print(const Story& story, bool isCertain) {
    std::string text = Format("\n{0}\n  {1} player, {2}, seed {3}{4}:\n", story.Fault, story.Who.Start,
                              story.Who.Machine, story.Seed, isCertain ? "" : ", not each time");
    constexpr std::size_t most = 100;
    const std::size_t first = story.Deeds.size() - std::min(story.Deeds.size(), most);
    if (first > 0) text += Format("    ({0} deeds)\n", first);
    for (std::size_t i = first; i < story.Deeds.size(); ++i) text += "    " + story.Deeds[i] + "\n";
    std::cout << text << std::flush;
}

// ---- many players -------------------------------------------------------------------------------------------------

/// Kinds of faults found so far, in a file shared by all processes.
class KnownFaults {
public:
    explicit KnownFaults(std::filesystem::path file) : file_(std::move(file)) {}
    bool Contain(const std::string& fault) const {
        const Lines known = ReadLines(file_);
        return std::ranges::count(known, LineOf(fault)) > 0;
    }
    void Add(const std::string& fault) const {
        std::ofstream(file_, std::ios::app) << LineOf(fault) << std::endl;
    }

private:
    static std::string LineOf(const std::string& fault) {
        std::string line = KindOf(fault);
        std::ranges::replace(line, '\n', ' ');
        return line;
    }
    std::filesystem::path file_;
};

Story Invent(const Options& options, unsigned seed) {
    using local_server::StartPreset;
    const auto choose = [](const auto& wanted, auto all, unsigned number) {
        for (const auto each : all)
            if (ToLower(EnumName(each)) == wanted) return each;
        return all[number % all.size()];
    };
    return {.Seed = seed,
            .Who = {.Start = choose(options.Start, EnumValues<StartPreset>(), seed),
                    .Machine = choose(options.Machine, EnumValues<PlatformKind>(), seed / 3)},
            .Deeds = {}};
}

/// Counts players and actions in a file shared by all processes.
class ProgressLog {
public:
    explicit ProgressLog(std::filesystem::path file) : file_(std::move(file)) {}
    void Add(std::size_t deeds) const { std::ofstream(file_, std::ios::app) << deeds << std::endl; }
    void Print() const {
        std::size_t all = 0;
        const Lines players = ReadLines(file_);
        for (const std::string& deeds : players) all += std::stoul(deeds);
        std::cout << Format("\n{0} players have done {1} things.\n", players.size(), all);
    }

private:
    std::filesystem::path file_;
};

void PlayOne(const Options& options, unsigned seed, const KnownFaults& known, const ProgressLog& progress) {
    Story story = Invent(options, seed);
    const Lines given = options.Way.empty() ? Lines() : ReadLines(options.Way);
    const auto invent = [&](Player& player, std::size_t done) {
        if (!given.empty()) return done < given.size() ? given[done] : "";
        return int(done) < options.Deeds ? player.Choose() : "";
    };
    Live(story, invent, [&](const std::string& fault) { return !known.Contain(fault); });
    progress.Add(story.Deeds.size());
    if (story.Fault.empty() || known.Contain(story.Fault)) return;
    known.Add(story.Fault);
    const bool isCertain = HappensAgain(story, story.Deeds);
    if (isCertain) Shorten(story);
    Print(story, isCertain);
}

Options Parse(const Lines& words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); i += 2) {
        const std::string& name = words[i];
        if (i + 1 == words.size()) throw ArgumentError(help);  // also reached by --help
        const std::string& value = words[i + 1];
        if (name == "--minutes") options.Minutes = std::stod(value);
        else if (name == "--processes") options.Processes = std::stoi(value);
        else if (name == "--players") options.Players = std::stoi(value);
        else if (name == "--deeds") options.Deeds = std::stoi(value);
        else if (name == "--seed") options.Seed = unsigned(std::stoul(value));
        else if (name == "--start") options.Start = value;
        else if (name == "--as") options.Machine = value;
        else if (name == "--way") options.Way = value, options.Players = 1;
        else throw ArgumentError(help);
    }
    return options;
}

}  // namespace

int main(int count, char** words) try {
    const Options options = Parse({words + 1, words + count});
    const TempFolder folder;
    const KnownFaults known(folder.Path / "known");
    const ProgressLog progress(folder.Path / "lived");
    const Time::time_point end =
        Time::now() + std::chrono::milliseconds(std::int64_t(options.Minutes * 60'000));
    for (int process = 0; process < options.Processes; ++process) {
        if (fork() != 0) continue;
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        for (int i = process; options.Players ? i < options.Players : Time::now() < end;
             i += options.Processes)
            PlayOne(options, options.Seed + unsigned(i), known, progress);
        std::cout.flush();
        _exit(0);
    }
    while (wait(nullptr) > 0) {}
    progress.Print();
    return std::filesystem::exists(folder.Path / "known") ? EXIT_FAILURE : EXIT_SUCCESS;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return EXIT_FAILURE;
}
