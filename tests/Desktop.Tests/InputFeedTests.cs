using Harbinet.Desktop;
using Harbinet.Engine;
using SDL;

namespace Harbinet.Tests;

[Collection("engine")]
public sealed class InputFeedTests : IDisposable
{
    readonly List<PointerButton> pressed = [];

    public InputFeedTests() => EventSystem.PointerPressed += Note;

    public void Dispose() => EventSystem.PointerPressed -= Note;

    void Note(PointerEvent e) => pressed.Add(e.Button);

    [Fact]
    public void TheButtonsUnderTheThumbPressNothing()
    {
        for (byte number = 1; number <= 5; number++)
            foreach (var type in (SDL_EventType[])[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
                Assert.True(InputFeed.Take(new() { button = new() { type = type, button = number } }));
        World.Run(0.1);
        Assert.Equal([PointerButton.Left, PointerButton.Middle, PointerButton.Right], pressed);
    }

    [Theory]
    [InlineData(SDL_Keycode.SDLK_F11, SDL_Keymod.SDL_KMOD_NONE, true)]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_LALT, true)]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_NONE, false)]
    public void EnterIsTheGamesUnlessAltIsHeld(SDL_Keycode key, SDL_Keymod held, bool isForFullScreen) =>
        Assert.Equal(isForFullScreen,
            InputFeed.IsForFullScreen(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = key, mod = held } }));

    [Fact]
    public void AnEnterThatFilledTheScreenStaysWithoutEffectWhenAltIsLetGoFirst()
    {
        InputFeed.Take(new() { key = new() { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_RETURN, repeat = true } });
        World.Run(0.1);
        Assert.False(Keyboard.IsHeld(Key.Enter));
    }
}
