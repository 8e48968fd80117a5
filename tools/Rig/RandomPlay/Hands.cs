using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Tools.RandomPlay;

/// <summary>What the random player does with the mouse, the keys and the window.</summary>
sealed class Hands(Session session)
{
    static readonly string[] Texts =
    [
        "Ann", "Zoé Müller", " ", "<b><color=red>x", "{0} {1", "\"'\\/%s", "😀👍🏽",
        "مرحبا", "漢字", "e\u0301\u200d", "-1", "a\tb\nc", new('W', 300),
    ];

    static readonly Key[] Keys =
        [Key.Enter, Key.Enter, Key.Enter, Key.Space, Key.Tab, Key.Backspace, Key.Delete, Key.Left, Key.Right, Key.Home, Key.End];

    static readonly (int Width, int Height)[] Windows =
        [(540, 960), (1280, 720), (800, 800), (960, 1080), (400, 500), (420, 980), (1680, 720)];

    readonly Dictionary<string, int> presses = [];

    /// <summary>What was pressed how often, by its scene and name.</summary>
    public IReadOnlyDictionary<string, int> Presses => presses;

    /// <summary>The name of what was pressed last.</summary>
    public string Last { get; private set; } = "";

    /// <summary>What is never pressed by chance.</summary>
    public Predicate<Target> Avoids { get; set; } = static _ => false;

    /// <summary>Prefers what it has seldom pressed, so that it gets to the far ends of the game.</summary>
    public void ClickSomething(Predicate<Target>? among = null)
    {
        var targets = Reach.Pressables().FindAll(target => !Avoids(target) && among?.Invoke(target) != false);
        if (targets.Count == 0)
            return;
        var target = targets.MaxBy(target =>
            Math.Pow(session.Chance.NextDouble(), 1 + Math.Sqrt(presses.GetValueOrDefault(KeyOf(target)))));
        Click(target, times: session.Happens(0.15) ? 2 : 1);
    }

    /// <summary>Two things within a moment: the second is pressed before the first has had its effect.</summary>
    public void ClickTwoThings()
    {
        if (Reach.Pressables() is not { Count: > 1 } targets)
            return;
        foreach (var target in (Target[])[session.AnyOf(targets), session.AnyOf(targets)])
            Click(target);
    }

    /// <summary>False when nothing of that name can be pressed.</summary>
    public bool ClickNamed(params string[] names)
    {
        var target = Reach.Pressables().Find(target => names.Contains(target.Name));
        if (target.Object is not null)
            Click(target);
        return target.Object is not null;
    }

    public void ClickAnywhere()
    {
        var (at, button) = (AnyPoint(), session.Happens(0.8) ? PointerButton.Left : PointerButton.Right);
        session.Diary.Step($"{button} click at {at:0} on '{EventSystem.Raycast(at)?.Name}'");
        MoveTo(at);
        PointerInput.Press(button);
        session.Frame();
        PointerInput.Release(button);
    }

    public void Drag()
    {
        var from = Reach.Draggables() is { Count: > 0 } targets ? session.AnyOf(targets).At : AnyPoint();
        // Also beyond the window's edge.
        var to = Vector2.Lerp(from, AnyPoint(), (float)session.Between(0.1, 1.5));
        session.Diary.Step($"drag '{EventSystem.Raycast(from)?.Name}' from {from:0} to {to:0}");
        MoveTo(from);
        PointerInput.Press();
        for (int step = 1, steps = session.Chance.Next(2, 9); step <= steps; step++)
        {
            session.Frame();
            MoveTo(Vector2.Lerp(from, to, (float)step / steps));
        }

        if (session.Happens(0.05))
            GoBack();
        PointerInput.Release();
    }

    /// <summary>Rubs the foil off the ticket that is out. False without a ticket.</summary>
    public bool Scratch()
    {
        if (session.Rig.WayOverFoil(strokes: 12) is not [var start, ..] way)
            return false;
        session.Diary.Step("scratches");
        MoveTo(start);
        PointerInput.Press();
        foreach (var (from, to) in way.Zip(way.Skip(1)))
            for (var step = 1; step <= 4; step++)
            {
                session.Frame();
                MoveTo(Vector2.Lerp(from, to, step / 4f));
            }

        session.Frame();
        PointerInput.Release();
        return true;
    }

    public void Scroll()
    {
        Scroll(AnyPoint(), session.Chance.Next(-12, 9));
    }

    public void Scroll(Vector2 at, int notches)
    {
        session.Diary.Step($"wheel {notches} at {at:0}");
        MoveTo(at);
        PointerInput.Scroll(0, notches * PointerInput.PixelsPerNotch);
    }

    public void Type()
    {
        if (Reach.Fields() is { Count: > 0 } fields)
            Click(session.AnyOf(fields));
        var (erased, text) = (session.Chance.Next(2) * 20, session.AnyOf(Texts));
        session.Diary.Step($"erase {erased} letters, type \"{text[..Math.Min(text.Length, 20)].ReplaceLineEndings("\\n")}\"");
        for (var i = 0; i < erased; i++)
            Strike(Key.Backspace);
        Keyboard.Type(text);
    }

    public void PressAKey() => Press(session.AnyOf(Keys));

    public void GoBack() => Press(Key.Escape);

    public void Resize()
    {
        var (width, height) =
            session.Happens(0.7) ? session.AnyOf(Windows) : (session.Chance.Next(400, 1400), session.Chance.Next(500, 1000));
        var density = session.Happens(0.2) ? 2 : 1;
        session.Diary.Step($"resize to {width}x{height} at density {density}");
        session.Rig.Resize(width * density, height * density, density);
    }

    public void Minimise()
    {
        var seconds = session.Between(0.1, 15);
        session.Diary.Step($"minimise for {seconds:0.0} s");
        session.Rig.Minimise();
        session.Wait(seconds);
        session.Rig.Minimise(false);
    }

    public void CloseTheWindow()
    {
        session.Diary.Step("close the window");
        Application.AskToQuit();
    }

    static void Strike(Key key)
    {
        Keyboard.Press(key);
        Keyboard.Release(key);
    }

    static void MoveTo(Vector2 at) => PointerInput.Move(at.X / Screen.Density, (Screen.Height - at.Y) / Screen.Density);

    public string KeyOf(Target target) => $"{session.Rig.Scene}/{target.Name}";

    Vector2 AnyPoint() => new((float)session.Between(0, Screen.Width), (float)session.Between(0, Screen.Height));

    void Press(Key key)
    {
        session.Diary.Step($"press {key}");
        Strike(key);
        session.Frame();
    }

    public void Click(Target target, int times = 1)
    {
        Last = target.Name;
        presses[KeyOf(target)] = presses.GetValueOrDefault(KeyOf(target)) + 1;
        session.Diary.Step($"{(times > 1 ? "double-click" : "click")} {target}");
        for (var i = 0; i < times; i++)
        {
            target.Click();
            session.Frame();
        }
    }
}
