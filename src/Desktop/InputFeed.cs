using Harbinet.Engine;
using SDL;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>Hands what mouse, touch screen and keyboard report on to the game.</summary>
static unsafe class InputFeed
{
    static readonly Dictionary<SDL_Keycode, Key> Keys = new()
    {
        [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_RETURN] = Key.Enter, [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter,
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape, [SDL_Keycode.SDLK_AC_BACK] = Key.Escape, [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace, [SDL_Keycode.SDLK_INSERT] = Key.Insert, [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End, [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
        [SDL_Keycode.SDLK_LSHIFT] = Key.Shift, [SDL_Keycode.SDLK_RSHIFT] = Key.Shift,
        [SDL_Keycode.SDLK_LCTRL] = Key.Control, [SDL_Keycode.SDLK_RCTRL] = Key.Control,
        [SDL_Keycode.SDLK_LALT] = Key.Alt, [SDL_Keycode.SDLK_RALT] = Key.Alt,
        [SDL_Keycode.SDLK_LGUI] = Key.Command, [SDL_Keycode.SDLK_RGUI] = Key.Command,
    };

    public static void Connect()
    {
        Clipboard.Read = static () => SDL_GetClipboardText() ?? "";
        Clipboard.Write = static text => SDL_SetClipboardText(text);
    }

    /// <summary>The desktop's helpers for writing would take the game's keys, so they only help while a field has the keyboard.</summary>
    public static void AskForText(SDL_Window* window)
    {
        if (Keyboard.IsTextWanted == SDL_TextInputActive(window))
            return;
        if (Keyboard.IsTextWanted)
            SDL_StartTextInput(window);
        else
            SDL_StopTextInput(window);
    }

    /// <summary>F11, or Enter with Alt, which would else press the game's main button.</summary>
    public static bool IsForFullScreen(in SDL_Event happened) => (SDL_EventType)happened.type == SDL_EventType.SDL_EVENT_KEY_DOWN
        && (KeyOf(happened.key.key) is Key.F11
            || (KeyOf(happened.key.key) is Key.Enter && (happened.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0));

    /// <returns>False for an event that isn't input.</returns>
    public static bool Take(in SDL_Event happened)
    {
        switch ((SDL_EventType)happened.type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                PointerInput.Move(happened.motion.x, happened.motion.y);
                return true;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                PointerInput.Move(happened.button.x, happened.button.y);
                if (ButtonOf(happened.button.button) is { } pressed)
                    PointerInput.Press(pressed);
                return true;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                PointerInput.Move(happened.button.x, happened.button.y);
                if (ButtonOf(happened.button.button) is { } released)
                    PointerInput.Release(released);
                return true;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                PointerInput.Scroll(happened.wheel.x * PointerInput.PixelsPerNotch, happened.wheel.y * PointerInput.PixelsPerNotch);
                return true;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                PointerInput.Leave();
                return true;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                var key = KeyOf(happened.key.key);
                // An Enter that filled the screen goes on repeating itself when Alt has been let go.
                if (!happened.key.repeat || Keyboard.IsHeld(key))
                    Keyboard.Press(key);
                return true;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Keyboard.Release(KeyOf(happened.key.key));
                return true;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Keyboard.Type(happened.text.GetText() ?? "");
                return true;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Keyboard.ReleaseAll();
                Reminders.ChangeFront(false);
                return true;
            default:
                return false;
        }
    }

    /// <summary>None for a thumb's: whoever presses "back" doesn't mean to play the card under the pointer.</summary>
    static PointerButton? ButtonOf(byte number) => number switch
    {
        1 => PointerButton.Left,
        2 => PointerButton.Middle,
        3 => PointerButton.Right,
        _ => null,
    };

    static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.Digit0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        _ => Keys.GetValueOrDefault(code),
    };
}
