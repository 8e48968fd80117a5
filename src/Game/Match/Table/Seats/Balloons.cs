using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Harbinet.Zivazo.Core.DataModel;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>What the players say: one balloon beside each portrait, the last thing said.</summary>
public sealed class Balloons : Component
{
    readonly Dictionary<PlayerID, (SceneObject Balloon, Vector2 Offset)> shown = [];
    readonly Dictionary<PlayerID, Routine> hiding = [];
    
    /// <summary>How to say again what holds until the player says something else.</summary>
    readonly Dictionary<PlayerID, Action> said = [];

    public TableView Table { get; set; } = null!;

    /// <summary>A text, with a suit behind it when there is one.</summary>
    public void Say(PlayerID player, string text, string? suitPicture = null, bool hot = false, float seconds = 0)
    {
        var ink = suitPicture is null && !hot ? Theme.Muted : Theme.Ink;
        Element words = Text(text, 40, ink, FontWeight.ExtraBold);
        Say(player, suitPicture is null ? words : Row(12, words, Icon(suitPicture, 46)), TextWidth(text, 40) + (suitPicture is null ? 0 : 58), hot, seconds);
    }

    /// <summary>Any content of that width. Without a time it stays until the player says something else.</summary>
    public void Say(PlayerID player, Element content, float width, bool hot = false, float seconds = 0)
    {
        Hush(player);
        Show(player, content, width, hot, 98);
        if (seconds > 0)
            hiding[player] = StartRoutine(ReturnAfter(player, seconds));
        else
            said[player] = () => Show(player, content, width, hot, 98);
    }

    /// <summary>Something said in between: what the player had said before, such as a bid, comes back after it.</summary>
    public void Interject(PlayerID player, Element content, float width, float seconds)
    {
        var before = said.GetValueOrDefault(player);
        Hush(player);
        Show(player, content, width, hot: false, 122);
        if (before is not null)
            said[player] = before;
        hiding[player] = StartRoutine(ReturnAfter(player, seconds));
    }

    void Show(PlayerID player, Element content, float width, bool hot, float height)
    {
        var wide = Table.Layout.IsLandscape;
        width = MathF.Max(130, width + 64);
        var (tail, offset) = player switch
        {
            PlayerID.Top => ("left", new Vector2(100 + width / 2, 34)),
            PlayerID.Left => ("down", new Vector2(MathF.Max(0, width / 2 - 60), 142)),
            PlayerID.Right => ("down", new Vector2(-MathF.Max(0, width / 2 - 60), 142)),
            _ => wide ? ("left", new Vector2(108 + width / 2, 30)) : ("down", new Vector2(MathF.Max(0, width / 2 - 60), 142)),
        };
        var balloon = Balloon(tail, hot, content).Size(width, height).Named($"balloon-{player}")(Table.Overlay);
        shown[player] = (balloon, tail == "down" ? offset + new Vector2(0, (height - 98) / 2) : offset);
        Place(player);
        balloon.Transform.LocalScale = new Vector3(0.5f, 0.5f, 1);
        balloon.Transform.TweenScale(Vector3.One, 0.22f).SetEase(Ease.OutBack);
    }

    public void Hush(PlayerID player)
    {
        if (hiding.Remove(player, out var routine))
            routine.Stop();
        said.Remove(player);
        Clear(player);
    }

    void Clear(PlayerID player)
    {
        if (shown.Remove(player, out var former))
            Destroy(former.Balloon);
    }

    public void HushAll()
    {
        foreach (var player in shown.Keys.Union(said.Keys).ToArray())
            Hush(player);
    }

    protected override void OnEnable() => Screen.Resized += PlaceAll;

    protected override void OnDisable() => Screen.Resized -= PlaceAll;

    System.Collections.IEnumerator ReturnAfter(PlayerID player, float seconds)
    {
        yield return new WaitForSeconds(seconds);
        hiding.Remove(player);
        Clear(player);
        if (said.TryGetValue(player, out var again))
            again();
    }

    void PlaceAll()
    {
        foreach (var player in shown.Keys)
            Place(player);
    }

    void Place(PlayerID player)
    {
        var (balloon, offset) = shown[player];
        balloon.RectTransform!.AnchoredPosition = Table.Layout.Seat(player) + offset;
    }

    static float TextWidth(string text, float size) => text.Length * size * 0.62f;
}

/// <summary>Suits and contracts as the table names them.</summary>
public static class ContractPictures
{
    public static string Of(SuitType suit) => $"suits/{CardPictures.SuitKey(suit)}";

    public static string Of(SuitType trump, bool isAllTrump, bool isNoTrump) =>
        isAllTrump ? "suits/all-trump" : isNoTrump ? "suits/no-trump" : Of(trump);

    public static string Of(ContractSuit suit) => suit switch
    {
        ContractSuit.AllTrump => "suits/all-trump",
        ContractSuit.NoTrump => "suits/no-trump",
        _ => Of((SuitType)suit),
    };
}
