/*
 * Sorts one SDL event at a time by its type and passes it to Input as pointer, button, wheel,
 * touch, key or text, or to App when memory runs low; other types are ignored. Mouse and finger
 * positions go through one local function that turns them into pixels counted from the bottom. The
 * list of fingers is kept between calls, so events must arrive in the order in which they
 * happened.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Turns what SDL reports into <see cref="Input"/>. The window hands over every event that it takes from SDL.</summary>
public static unsafe class WindowEvents
{
    /// <summary>
    /// The index is the touch number that Input gets, the value is the SDL id of the finger that
    /// holds it, and default marks a free number. Entries are blanked and not removed, since
    /// removing one would renumber the fingers after it.
    /// </summary>
    private static readonly List<SDL_FingerID> Fingers = [];

    /// <param name="height">Of the window's drawing area in pixels; SDL counts from the top, we from the bottom.</param>
    /// <param name="density">Pixels for each of the units in which SDL reports the mouse.</param>
    public static void Handle(in SDL_Event happened, int width, int height, float density)
    {
        switch (happened.Type)
        {
            // SDL tells fingers a second time as a mouse.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when happened.motion.which == SDL_TOUCH_MOUSEID:
            // Both of these cases must stay above the plain mouse ones, or a touch would also move
            // the pointer and set a button.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when happened.button.which == SDL_TOUCH_MOUSEID:
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.MovePointer(Point(happened.motion.x * density, happened.motion.y * density));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                // The pointer moves first, so that the button changes at the place of the click
                // and not where the last motion ended.
                Input.MovePointer(Point(happened.button.x * density, happened.button.y * density));
                // A button that has no number here still moves the pointer but sets nothing.
                if (ButtonNumber(happened.button.Button) is { } button)
                    Input.SetMouseButton(button, happened.button.down);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Turn(happened.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Finger(happened.tfinger, TouchPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Finger(happened.tfinger, TouchPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Finger(happened.tfinger, TouchPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Finger(happened.tfinger, TouchPhase.Cancelled);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                if (KeyOf(happened.key.key) is var key and not Key.None)
                    Input.SetKey(key, happened.key.down, happened.key.repeat);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Type(happened.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.Compose(happened.edit.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_LOW_MEMORY:
                App.TellLowMemory();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // The numbers go together with the held input, so the next finger starts at 0
                // again.
                Fingers.Clear();
                Input.ReleaseAll();
                break;
        }

        // With a height of 800, a y of 200 from the top becomes 600.
        Vector2 Point(float x, float y) => new(x, height - y);

        void Finger(in SDL_TouchFingerEvent finger, TouchPhase phase)
        {
            // SDL's finger ids are any numbers; ours are the lowest free ones, as long as the finger stays down.
            var number = Fingers.IndexOf(finger.fingerID);
            if (number < 0)
            {
                // Fills a gap before the list grows. With fingers A and B down as 0 and 1, lifting
                // A blanks entry 0; a new finger C then becomes 0 while B stays 1.
                number = Fingers.IndexOf(default);
                if (number < 0)
                {
                    number = Fingers.Count;
                    Fingers.Add(default);
                }
                Fingers[number] = finger.fingerID;
            }
            // The number is free for the next finger from here on, but the local variable still
            // carries it into the report below.
            if (phase is TouchPhase.Ended or TouchPhase.Cancelled)
                Fingers[number] = default;
            // SDL gives finger positions as fractions of the window, so they are scaled by its
            // size and not by the density.
            Input.SetTouch(number, phase, Point(finger.x * width, finger.y * height));
        }
    }

    /// <summary>
    /// SDL numbers the middle button before the right one, so the values are mapped one by one.
    /// Null means that the button is not passed on.
    /// </summary>
    private static int? ButtonNumber(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => 0,
        SDLButton.SDL_BUTTON_RIGHT => 1,
        SDLButton.SDL_BUTTON_MIDDLE => 2,
        _ => null,
    };

    /// <summary>
    /// The three ranges rely on both enums listing these keys without gaps: SDLK_C lies 2 after
    /// SDLK_A and so becomes Key.A + 2. Left and right modifiers share one key, and None tells
    /// Handle to drop the event.
    /// </summary>
    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.Digit0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_INSERT => Key.Insert,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL => Key.Control,
        SDL_Keycode.SDLK_LALT or SDL_Keycode.SDLK_RALT => Key.Alt,
        SDL_Keycode.SDLK_LGUI or SDL_Keycode.SDLK_RGUI => Key.Command,
        _ => Key.None,
    };
}
