using System.Text.RegularExpressions;
using Harbinet.Engine;

namespace Harbinet.Tools.Touring;

/// <summary>What can be told to be wrong with a screen without looking at it.</summary>
static partial class Flaws
{
    public static IEnumerable<string> Of(HeadlessStage stage)
    {
        Canvas.ForceUpdate();
        return stage.Active<Graphic>().Where(IsSeen).Select(Flaw).OfType<string>();
    }

    /// <summary>Some places take either a phrase's name or words that stand as they are.</summary>
    public static bool LooksLikeAKey(string text) => Key().IsMatch(text);

    /// <summary>Developers read names as the catalogue has them.</summary>
    static bool IsForPlayers(Graphic graphic) => graphic.GetComponentInParent<Support.AdminDisabler>() is null;

    static string? Flaw(Graphic graphic) => graphic switch
    {
        TextLabel { IsCut: true } label => $"no room for \"{label.Text}\" in {PlaceOf(label)}",
        TextLabel { Text: { } text } when (LooksLikeAKey(text) || Unfilled().IsMatch(text)) && IsForPlayers(graphic) => $"\"{text}\" in {PlaceOf(graphic)} is no text for a player",
        // Without its picture an image is a plain rectangle, and only a forgotten one is white.
        Image { Sprite: null } or RawImage { Texture: null } when graphic.Color == Color.White && graphic.GetComponent<Mask>() is null =>
            $"no picture in {PlaceOf(graphic)}",
        _ => null,
    };

    static bool IsSeen(Graphic graphic)
    {
        for (var at = graphic.Transform; at is not null; at = at.Parent)
            if (at.GetComponent<CanvasGroup>() is { Alpha: 0 } || at.GetComponent<Canvas>() is { Enabled: false })
                return false;
        return graphic is { Enabled: true, Color.A: > 0 };
    }

    static string PlaceOf(Graphic graphic) => $"{graphic.Transform.Parent?.Parent?.Name}/{graphic.Transform.Parent?.Name}/{graphic.Name}";

    [GeneratedRegex("^[a-zA-Z][a-zA-Z0-9]*(_[a-zA-Z0-9.]+)+$")]
    private static partial Regex Key();

    [GeneratedRegex(@"\{\d+[}:]")]
    private static partial Regex Unfilled();
}
