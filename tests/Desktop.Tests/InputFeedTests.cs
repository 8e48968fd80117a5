using Harbinet.Desktop;
using Harbinet.Engine;
using SDL;

namespace Harbinet.Tests;

public sealed class InputFeedTests : IDisposable
{
    readonly List<PointerButton> pressed = [];

    public InputFeedTests() => EventSystem.PointerPressed += Note;

    public void Dispose() => EventSystem.PointerPressed -= Note;

    void Note(PointerEvent e) => pressed.Add(e.Button);

    [Fact]
    public void The_buttons_under_the_thumb_press_nothing()
    {
        for (byte number = 1; number <= 5; number++)
            foreach (var type in (SDL_EventType[])[SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP])
                Assert.True(InputFeed.Take(new() { button = new() { type = type, button = number } }));
        World.Run(0.1);
        Assert.Equal([PointerButton.Left, PointerButton.Middle, PointerButton.Right], pressed);
    }
}
