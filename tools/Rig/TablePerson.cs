using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>
/// Plays at the real card table with nothing but the pointer: presses whatever button a panel offers, and tries cards
/// when it is asked for one. Everything it does follows from its seed.
/// </summary>
public sealed class TablePerson(int seed)
{
    static readonly string[] Layers = ["panels", "bids"];

    /// <summary>Where the buttons are that nobody needs for playing: menu, chat, profiles.</summary>
    static readonly string[] Surroundings = ["hud", "seats"];

    /// <summary>Buttons that would end the match before its time. A second click may still fall on the first of them.</summary>
    static readonly HashSet<string> Avoided = ["leave", "leave-yes", "lobby", "rematch"];

    readonly Random random = new(seed);
    readonly Queue<string> bid = [];
    double next;

    /// <summary>
    /// The longest time between two clicks, in real seconds: no hand is quicker while the game is sped up, and the game takes clicks
    /// without any pause for one long double click.
    /// </summary>
    public double LongestThought { get; set; } = 2;

    /// <summary>How often a click comes twice, from 0 to 1.</summary>
    public double Impatience { get; set; }

    /// <summary>How often the person tries some other button in place of the one that the game waits for, from 0 to 1.</summary>
    public double Curiosity { get; set; }

    /// <summary>Bids and plays as the computer players do; otherwise at random.</summary>
    public bool IsSkilled { get; init; }

    public int Clicks { get; private set; }

    /// <summary>Call it once a frame.</summary>
    public void Act()
    {
        // The time begins anew at each launch.
        var now = Time.RealtimeSinceStartup;
        if (now < next && next - now <= LongestThought)
            return;
        next = now + random.NextDouble() * LongestThought;
        if (Target() is { } target)
            Click(target);
    }

    /// <summary>Presses the button of that name, whatever it does; false when there is none to press.</summary>
    public bool PressNamed(string name)
    {
        var button = SceneManager.FindComponent<TableView>()?.GetComponentsInChildren<Button>()
            .FirstOrDefault(button => button.Name == name && button.IsInteractable);
        if (button is not null)
            Click(button.RectTransform);
        return button is not null;
    }

    RectTransform? Target()
    {
        if (SceneManager.FindComponent<TableView>() is not { } table)
            return null;
        // What lies under a popup can't be pressed; something else would be.
        if (table.Popups.GetComponentsInChildren<Popup>().LastOrDefault(popup => popup.IsOpen) is { } popup)
            return AnyOf(ButtonsIn(popup.SceneObject));
        if (Curiosity > 0 && random.NextDouble() < Curiosity)
            return AnyOf(Surroundings.SelectMany(layer => ButtonsIn(table.SceneObject.Find(layer)!)));
        foreach (var layer in Layers)
        {
            var buttons = ButtonsIn(table.SceneObject.Find(layer)!).ToArray();
            if (buttons.Length > 0)
                return (IsSkilled ? NextOfBid(buttons) : null) ?? AnyOf(buttons);
        }

        var hand = table.Cards.Hand;
        if (!table.Hand.IsAsking || hand.Count == 0)
            return null;
        var advised = IsSkilled && TableCounsel.Card() is { } id ? hand.FirstOrDefault(card => card.Id == id) : null;
        return (advised ?? hand[random.Next(hand.Count)]).RectTransform;
    }

    RectTransform? NextOfBid(Button[] buttons)
    {
        if (!Array.Exists(buttons, static button => button.Name == "pass"))
            return null;
        if (bid.Count == 0)
            foreach (var name in TableCounsel.Bid())
                bid.Enqueue(name);
        var next = bid.Dequeue();
        return Array.Find(buttons, button => button.Name == next)?.RectTransform;
    }

    static IEnumerable<Button> ButtonsIn(SceneObject part) =>
        part.GetComponentsInChildren<Button>().Where(button => button.IsInteractable && !Avoided.Contains(button.Name));

    RectTransform? AnyOf(IEnumerable<Button> buttons) =>
        buttons.ToArray() is { Length: > 0 } all ? all[random.Next(all.Length)].RectTransform : null;

    void Click(RectTransform target)
    {
        // The cards of the hand lie over each other; only the left edge of each is free.
        var at = target.TransformPoint(new Vector2(target.Rect.XMin + MathF.Min(40, target.Width / 2), target.Rect.Center.Y));
        PointerInput.Move(at.X / Screen.Density, (Screen.Height - at.Y) / Screen.Density);
        var times = random.NextDouble() < Impatience ? 2 : 1;
        for (var i = 0; i < times; i++)
        {
            PointerInput.Press();
            PointerInput.Release();
        }

        Clicks++;
    }
}
