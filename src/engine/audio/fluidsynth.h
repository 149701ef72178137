#pragma once

/// The functions of FluidSynth that play music, as in its own headers. Their package, libfluidsynth-dev, would install a
/// synthesiser that starts with each login.
extern "C" {

struct fluid_settings_t;
struct fluid_synth_t;

enum { FLUID_FAILED = -1 };
enum { FLUID_ERR = 1, FLUID_WARN = 2 };
enum { FLUID_INTERP_LINEAR = 1 };
enum { GEN_PAN = 17, GEN_VOLENVRELEASE = 38, GEN_ATTENUATION = 48 };

using fluid_log_function_t = void (*)(int level, const char* message, void* data);
fluid_log_function_t fluid_set_log_function(int level, fluid_log_function_t function, void* data);

fluid_settings_t* new_fluid_settings();
void delete_fluid_settings(fluid_settings_t* settings);
int fluid_settings_setint(fluid_settings_t* settings, const char* name, int value);
int fluid_settings_setnum(fluid_settings_t* settings, const char* name, double value);

fluid_synth_t* new_fluid_synth(fluid_settings_t* settings);
void delete_fluid_synth(fluid_synth_t* synth);
int fluid_synth_sfload(fluid_synth_t* synth, const char* file, int resetPrograms);
int fluid_synth_set_interp_method(fluid_synth_t* synth, int channel, int method);
int fluid_synth_program_select(fluid_synth_t* synth, int channel, int font, int bank, int program);
int fluid_synth_set_gen(fluid_synth_t* synth, int channel, int generator, float value);
int fluid_synth_noteon(fluid_synth_t* synth, int channel, int key, int strength);
int fluid_synth_noteoff(fluid_synth_t* synth, int channel, int key);
int fluid_synth_write_float(fluid_synth_t* synth, int samples, void* left, int leftFrom, int leftStep,
                            void* right, int rightFrom, int rightStep);

}  // extern "C"
