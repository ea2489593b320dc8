#include "engine/draw/screen.h"

#include "engine/base/log.h"
#include "engine/draw/draw_item.h"

#include <cstdlib>
#include <dlfcn.h>
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>
#include <mutex>
#include <optional>
#include <poll.h>
#include <SDL.h>
#include <string_view>
#include <thread>

namespace engine::Screen {
namespace {

struct State {
    Kind kind = Kind::None;
    int width = 1280, height = 720;
    Rect safeArea;
    std::optional<Orientation> held;
    SDL_Window *window = nullptr, *sideWindow = nullptr;
    SDL_GLContext windowContext = nullptr, windowSideContext = nullptr;
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT, sideContext = EGL_NO_CONTEXT;
    GLuint frameBuffer = 0, colors = 0;
    std::string cardName;
} state;

std::mutex sideInUse;
int closings = 0;

bool EnterSide(bool in) {
    if (state.windowSideContext)
        return SDL_GL_MakeCurrent(state.sideWindow, in ? state.windowSideContext : nullptr) == 0;
    return state.sideContext != EGL_NO_CONTEXT &&
           eglMakeCurrent(state.display, EGL_NO_SURFACE, EGL_NO_SURFACE, in ? state.sideContext : EGL_NO_CONTEXT);
}

// When the desktop goes away, its library ends the process from whichever thread notices. Tidying up there would wait
// for that very thread, for ever; and what the player has done is safe already.
void EndWithDesktop() {
    using Handler = int (*)(void* display);
    if (const auto tell = reinterpret_cast<void (*)(Handler)>(dlsym(RTLD_DEFAULT, "XSetIOErrorHandler")))
        tell([](void*) -> int { std::_Exit(1); });
}

// Wayland just hangs up, and the library may go on waiting for the next picture. So a line of our own listens for that.
void EndWithWayland() {
    const auto connect = reinterpret_cast<void* (*)(const char*)>(dlsym(RTLD_DEFAULT, "wl_display_connect"));
    const auto fileOf = reinterpret_cast<int (*)(void*)>(dlsym(RTLD_DEFAULT, "wl_display_get_fd"));
    void* const line = connect && fileOf ? connect(nullptr) : nullptr;
    if (!line) return;
    std::thread([end = pollfd{.fd = fileOf(line)}]() mutable {
        while (poll(&end, 1, -1) < 1) continue;
        std::_Exit(1);
    }).detach();
}

// Beside its title bar and the desktop's panels. A window that is too large hides its lower end behind them. One that
// shall be upright would lie down when it is maximised.
bool HasRoomForWindow() {
    constexpr int TitleBar = 40; // about; it isn't known before there is one
    SDL_Rect free;
    if (state.height > state.width) return true;
    return SDL_GetDisplayUsableBounds(0, &free) != 0 || (state.width <= free.w && state.height + TitleBar <= free.h);
}

bool OpenWindow(const char* title) {
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");            // see Device::AllowScreenSleep
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // or KDE stops the effects of all windows
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");               // shows Korean while it is composed
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // Without a desktop the library takes a screen that nobody sees, which is only for those who ask for it.
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !std::getenv("SDL_VIDEODRIVER")) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return false;
    }
    EndWithDesktop();
    if (SDL_GetCurrentVideoDriver() == std::string_view("wayland")) EndWithWayland();
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    state.window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, state.width, state.height,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                                        (HasRoomForWindow() ? 0 : SDL_WINDOW_MAXIMIZED));
    if (state.window) state.windowContext = SDL_GL_CreateContext(state.window);
    if (!state.windowContext) {
        Log::Warning(std::string("No window: ") + SDL_GetError());
        if (state.window) SDL_DestroyWindow(state.window);
        state.window = nullptr;
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return false;
    }
    SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
    // Not every system lets a context work without a window, or two in the same.
    state.sideWindow = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
    if (state.sideWindow) state.windowSideContext = SDL_GL_CreateContext(state.sideWindow);
    SDL_GL_MakeCurrent(state.window, state.windowContext);
    SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput(); // until somebody writes: it may open other windows
    return true;
}

void MakeFrameBuffer() {
    if (!state.frameBuffer) {
        glGenFramebuffers(1, &state.frameBuffer);
        glGenRenderbuffers(1, &state.colors);
    }
    glBindRenderbuffer(GL_RENDERBUFFER, state.colors);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, state.width, state.height);
    glBindFramebuffer(GL_FRAMEBUFFER, state.frameBuffer);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, state.colors);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

// Kept for the life of the process: drivers don't like to be loaded twice.
EGLDisplay OffscreenDisplay() {
    static const EGLDisplay display = [] {
        auto of = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(eglGetProcAddress("eglGetPlatformDisplayEXT"));
        EGLDisplay d = of ? of(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr) : EGL_NO_DISPLAY;
        if (d == EGL_NO_DISPLAY) d = eglGetDisplay(EGL_DEFAULT_DISPLAY);
        return d != EGL_NO_DISPLAY && eglInitialize(d, nullptr, nullptr) ? d : EGL_NO_DISPLAY;
    }();
    return display;
}

bool OpenOffscreen() {
    state.display = OffscreenDisplay();
    const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_NONE};
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    EGLConfig config;
    EGLint count = 0;
    if (state.display == EGL_NO_DISPLAY || !eglBindAPI(EGL_OPENGL_ES_API) ||
        !eglChooseConfig(state.display, wanted, &config, 1, &count) || count == 0)
        return false;
    state.context = eglCreateContext(state.display, config, EGL_NO_CONTEXT, version);
    if (state.context == EGL_NO_CONTEXT ||
        !eglMakeCurrent(state.display, EGL_NO_SURFACE, EGL_NO_SURFACE, state.context))
        return false;
    state.sideContext = eglCreateContext(state.display, config, state.context, version);
    MakeFrameBuffer();
    return true;
}

} // namespace

Kind Open(Kind wanted, int width, int height, const char* title) {
    Close();
    // Without a card the driver draws by itself; this lets it do so beside the game's thread.
    setenv("mesa_glthread", "true", 0);
    setenv("mesa_glthread_app_profile", "1", 0); // as newer ones call it
    setenv("MESA_DEBUG", "silent", 0);           // or it tells everybody of the lines above
    state.width = std::max(width, 1);
    state.height = std::max(height, 1);
    if (wanted == Kind::Window && OpenWindow(title)) {
        state.kind = Kind::Window;
        WindowChanged();
    } else if (wanted != Kind::None && OpenOffscreen()) {
        state.kind = Kind::Offscreen;
    }
    if (const GLubyte* name = HasCard() ? glGetString(GL_RENDERER) : nullptr)
        state.cardName = reinterpret_cast<const char*>(name);
    DrawItem::AnythingChanged();
    return state.kind;
}

void Close() {
    if (state.kind == Kind::None) return;
    const std::lock_guard lock(sideInUse);
    closings++;
    ReleaseDrawing();
    if (state.kind == Kind::Window) {
        if (state.windowSideContext) SDL_GL_DeleteContext(state.windowSideContext);
        SDL_GL_DeleteContext(state.windowContext);
        if (state.sideWindow) SDL_DestroyWindow(state.sideWindow);
        SDL_DestroyWindow(state.window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    } else {
        eglMakeCurrent(state.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (state.sideContext != EGL_NO_CONTEXT) eglDestroyContext(state.display, state.sideContext);
        eglDestroyContext(state.display, state.context);
    }
    state = {};
}

Kind Current() { return state.kind; }
int Width() { return state.width; }
int Height() { return state.height; }
SDL_Window* Window() { return state.window; }
bool HasCard() { return state.kind != Kind::None; }
unsigned FrameBuffer() { return state.frameBuffer; }
std::string CardName() { return state.cardName; }
bool IsDrawnByProcessor() { return state.cardName.starts_with("llvmpipe"); }
int Closings() { return closings; }

SideDoor Beside() {
    return [screen = closings](const std::function<void()>& work) {
        const std::lock_guard lock(sideInUse);
        if (screen != closings || !EnterSide(true)) return;
        // Or the driver would queue these calls too, and keep all textures locked while it works them off.
        constexpr GLenum CallByCall = 0x8242; // GL_DEBUG_OUTPUT_SYNCHRONOUS
        glEnable(CallByCall);
        work();
        glFinish();
        EnterSide(false);
        SDL_TLSCleanup(); // the library does that only for threads of its own
    };
}

void Resize(int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == state.width && height == state.height) return;
    if (state.kind == Kind::Window) SDL_SetWindowSize(state.window, width, height);
    state.width = width;
    state.height = height;
    if (state.kind == Kind::Offscreen) MakeFrameBuffer();
    DrawItem::AnythingChanged();
}

void SetTitle(const std::string& title) {
    if (state.window) SDL_SetWindowTitle(state.window, title.c_str());
}

void SwitchFullScreen() {
    if (state.kind != Kind::Window) return;
    static bool wasMaximised = false;
    const uint32_t flags = SDL_GetWindowFlags(state.window);
    const bool isFull = flags & SDL_WINDOW_FULLSCREEN_DESKTOP;
    SDL_SetWindowFullscreen(state.window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP); // its new size comes as an event
    if (!isFull)
        wasMaximised = flags & SDL_WINDOW_MAXIMIZED;
    else if (wasMaximised)
        SDL_MaximizeWindow(state.window);
}

Rect SafeArea() {
    const Rect all{0, 0, float(state.width), float(state.height)};
    return state.safeArea.width > 0 && state.safeArea.height > 0 ? state.safeArea : all;
}
void SetSafeArea(Rect pixels) { state.safeArea = pixels; }

Orientation Held() {
    if (state.held) return *state.held;
    if (!state.window) return Orientation::None;
    switch (SDL_GetDisplayOrientation(std::max(SDL_GetWindowDisplayIndex(state.window), 0))) {
    case SDL_ORIENTATION_LANDSCAPE:
        return Orientation::LandscapeLeft;
    case SDL_ORIENTATION_LANDSCAPE_FLIPPED:
        return Orientation::LandscapeRight;
    case SDL_ORIENTATION_PORTRAIT:
        return Orientation::Portrait;
    case SDL_ORIENTATION_PORTRAIT_FLIPPED:
        return Orientation::PortraitUpsideDown;
    default:
        return Orientation::None;
    }
}
void SetHeld(Orientation how) { state.held = how; }

float Dpi() {
    float dpi = 0;
    if (state.window) SDL_GetDisplayDPI(std::max(SDL_GetWindowDisplayIndex(state.window), 0), &dpi, nullptr, nullptr);
    return dpi > 0 ? dpi : 160;
}

void Present() {
    if (state.kind == Kind::Offscreen) glFlush();
    if (state.kind == Kind::Window) SDL_GL_SwapWindow(state.window);
}

void WindowChanged() {
    SDL_GL_GetDrawableSize(state.window, &state.width, &state.height);
    state.width = std::max(state.width, 1);
    state.height = std::max(state.height, 1);
    DrawItem::AnythingChanged();
}

} // namespace engine::Screen
