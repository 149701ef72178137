#include "foundation/stack_trace.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

namespace kestrova {

std::string Demangle(const char* name) {
    if (!std::string_view(name).starts_with("_Z")) return name;  // "i" would become "int"
    const std::unique_ptr<char, decltype(&std::free)> readable(
        abi::__cxa_demangle(name, nullptr, nullptr, nullptr), &std::free);
    return readable ? readable.get() : name;
}

#ifndef __GLIBC__  // other systems lack the calls below: their stacks are empty
StackTrace StackTrace::Now() { return {}; }
const char* FindFunctionName(const void*) { return nullptr; }
std::string DescribeThrow() { return {}; }
#endif

}  // namespace kestrova

#ifdef __GLIBC__

#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <link.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <exception>
#include <mutex>
#include <span>
#include <typeinfo>
#include <vector>

namespace kestrova {

namespace {

/// All functions of this program, from its own file. dladdr finds neither static functions nor coroutines.
class FunctionTable {
public:
    FunctionTable() {
        dl_iterate_phdr(
            [](dl_phdr_info* program, std::size_t, void* base) {
                *static_cast<std::size_t*>(base) = program->dlpi_addr;
                return 1;  // the first one is the program, others are libraries
            },
            &base_);
        const int file = open("/proc/self/exe", O_RDONLY | O_CLOEXEC);
        struct stat facts{};
        void* const content = file >= 0 && fstat(file, &facts) == 0
                                  ? mmap(nullptr, std::size_t(facts.st_size), PROT_READ, MAP_PRIVATE, file, 0)
                                  : MAP_FAILED;
        if (file >= 0) close(file);
        if (content != MAP_FAILED) Read(static_cast<const char*>(content));
    }

    /// The mangled name, or null.
    const char* Find(const void* place) const {
        const std::size_t address = reinterpret_cast<std::size_t>(place) - base_;
        const auto found =
            std::ranges::lower_bound(functions_, address, std::ranges::greater(), &ElfW(Sym)::st_value);
        if (found == functions_.end() || address >= (*found)->st_value + (*found)->st_size) return nullptr;
        return names_ + (*found)->st_name;
    }

private:
    void Read(const char* content) {
        const auto& header = *reinterpret_cast<const ElfW(Ehdr)*>(content);
        const std::span sections(reinterpret_cast<const ElfW(Shdr)*>(content + header.e_shoff),
                                 header.e_shnum);
        for (const ElfW(Shdr) & each : sections) {
            if (each.sh_type != SHT_SYMTAB) continue;
            const std::span symbols(reinterpret_cast<const ElfW(Sym)*>(content + each.sh_offset),
                                    each.sh_size / sizeof(ElfW(Sym)));
            for (const ElfW(Sym) & symbol : symbols)
                if (ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && symbol.st_size > 0)
                    functions_.push_back(&symbol);
            names_ = content + sections[each.sh_link].sh_offset;
        }
        std::ranges::stable_sort(functions_, std::ranges::greater(), &ElfW(Sym)::st_value);
    }

    std::size_t base_ = 0;
    std::vector<const ElfW(Sym)*> functions_;  // the last one in memory first
    const char* names_ = nullptr;
};

/// The stacks of the last exceptions: one may be logged after others were thrown, and on another thread.
struct Throw {
    const void* Exception = nullptr;
    StackTrace Stack;
};
std::mutex throwsGuard;
std::array<Throw, 16> throws;
std::size_t throwCount = 0;

StackTrace FindThrow(const std::exception_ptr& error) {
    const void* exception = nullptr;
    static_assert(sizeof error == sizeof exception);  // a plain pointer in all common libraries
    std::memcpy(&exception, &error, sizeof exception);
    const std::lock_guard lock(throwsGuard);
    for (std::size_t i = 1; i <= throws.size(); ++i)  // the latest first, because memory is reused
        if (const Throw& each = throws[(throwCount - i) % throws.size()]; each.Exception == exception)
            return each.Stack;
    return {};
}

bool IsOfStandardLibrary(std::string_view name) {
    return name.starts_with("_ZSt") || name.starts_with("_ZNSt") || name.starts_with("_ZNKSt");
}

}  // namespace

StackTrace StackTrace::Now() {
    StackTrace stack;
    stack.Depth = std::size_t(backtrace(const_cast<void**>(stack.Places.data()), MaxDepth));
    return stack;
}

const char* FindFunctionName(const void* place) {
    static const auto& functions = *new FunctionTable;  // never freed: exceptions are also logged after main
    // The call comes before the address to which it returns, and may be the last instruction of its function.
    return functions.Find(static_cast<const char*>(place) - 1);
}

std::string DescribeThrow() {
    const StackTrace thrown = FindThrow(std::current_exception()), now = StackTrace::Now();
    std::size_t depth = thrown.Depth;
    for (std::size_t i = now.Depth; i > 0 && depth > 0 && now.Places[i - 1] == thrown.Places[depth - 1]; --i)
        --depth;  // leaves out the functions that have called this one
    std::string text;
    for (std::size_t i = 0; i < depth; ++i)
        if (const char* const name = FindFunctionName(thrown.Places[i]); name && !IsOfStandardLibrary(name))
            text += (text.empty() ? "" : "\n") + Demangle(name);
    return text;
}

}  // namespace kestrova

#if __has_feature(address_sanitizer)  // its own __cxa_throw is weak, too, and would come first
#define REPLACEABLE
#else
#define REPLACEABLE [[gnu::weak]]
#endif

/// Replaces the function of the C++ runtime that each `throw` calls. A static runtime keeps its own function: then the
/// stacks of exceptions are unknown.
extern "C" REPLACEABLE void __cxxabiv1::__cxa_throw(void* exception, std::type_info* type,
                                                    void (*destroy)(void*)) {
    using namespace kestrova;
    static const auto original =
        reinterpret_cast<decltype(&abi::__cxa_throw)>(dlsym(RTLD_NEXT, "__cxa_throw"));
    StackTrace stack = StackTrace::Now();
    // Leaves out this function and what it has called
    const auto end = stack.Places.begin() + std::ptrdiff_t(stack.Depth);
    const auto thrower = std::find(stack.Places.begin(), end, __builtin_return_address(0));
    stack.Depth = std::size_t(std::copy(thrower, end, stack.Places.begin()) - stack.Places.begin());
    {
        const std::lock_guard lock(throwsGuard);
        throws[throwCount++ % throws.size()] = {exception, stack};
    }
    original(exception, type, destroy);
    __builtin_unreachable();
}

#endif
