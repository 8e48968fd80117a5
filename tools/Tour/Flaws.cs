using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Harbinet.Engine;
using Harbinet.Tools.RandomPlay;

namespace Harbinet.Tools.Touring;

/// <summary>What can be told to be wrong with a screen without looking at it.</summary>
static partial class Flaws
{
    static readonly Dictionary<Type, FieldInfo[]> Needed = [];

    /// <summary>Where a button is tried, from 0 to 1: in the middle and halfway to its corners.</summary>
    static readonly Vector2[] Spots = [new(0.5f), new(0.25f), new(0.75f), new(0.25f, 0.75f), new(0.75f, 0.25f)];

    public static IEnumerable<string> Of(HeadlessStage stage)
    {
        Canvas.ForceUpdate();
        return stage.Active<Graphic>().Where(IsSeen).Select(Flaw).OfType<string>()
            .Concat(stage.Active<Component>().Where(static component => component.Enabled).SelectMany(MissingParts))
            .Concat(CoveredButtons());
    }

    /// <summary>
    /// Buttons under another one, as happens when a screen's counted places run out. What is meant to lie over others brings a
    /// ground along, which takes the pointer too, or hangs on a balloon; an unseen button is there to take their presses. A list's
    /// rows can be scrolled out from under.
    /// </summary>
    static IEnumerable<string> CoveredButtons()
    {
        var parts = FrameRenderer.FrontToBack().Where(static part => part.Component is Graphic { RaycastTarget: true }).ToArray();
        return
            from part in parts
            let button = ButtonOf(part)
            where button is { IsInteractable: true, IsGround: false }
            from at in Reach.PointsOf(part, Spots)
            let hit = parts.Where(it => it.IsHit(at)).DistinctBy(ButtonOf).Take(2).ToArray()
            where hit is [{ Component: Graphic { Color.A: > 0 } }, _] && ButtonOf(hit[1]) == button
            let cover = ButtonOf(hit[0])
            where cover is { IsGround: false } && !cover.Transform.IsChildOf(button.Transform)
                && !PathOf(cover.Transform).Contains("/Balloon/", StringComparison.Ordinal)
            where button.GetComponentInParent<ScrollRect>() is not { } list || cover.Transform.IsChildOf(list.Transform)
            select $"{PathOf(cover.Transform)} lies over {PathOf(button.Transform)}";

        static Selectable? ButtonOf(DrawnItem part) => part.Component.GetComponentInParent<Selectable>();
    }

    /// <summary>Else a part that a scene forgot to hand to its controller shows only when the player comes to what needs it.</summary>
    static IEnumerable<string> MissingParts(Component component)
    {
        var type = component.GetType();
        if (!Needed.TryGetValue(type, out var fields))
            Needed[type] = fields =
                [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(IsNeeded)];
        return fields.Where(field => field.GetValue(component) is null)
            .Select(field => $"{type.Name}.{field.Name} isn't set: hand it over where the screen is built, or let it be null with a \"?\"");
    }

    static bool IsNeeded(FieldInfo field) => !field.FieldType.IsValueType && !field.IsDefined(typeof(CompilerGeneratedAttribute))
        && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.NotNull;

    /// <summary>Some places take either a phrase's name or words that stand as they are.</summary>
    public static bool LooksLikeAKey(string text) => Key().IsMatch(text);

    /// <summary>Developers read names as the catalogue has them.</summary>
    static bool IsForPlayers(Graphic graphic) => graphic.GetComponentInParent<Support.AdminDisabler>() is null;

    static string? Flaw(Graphic graphic) => graphic switch
    {
        TextLabel { IsCut: true } label => $"no room for \"{label.Text}\" in {PlaceOf(label)}",
        TextLabel { Text: { } text } when (LooksLikeAKey(text) || Unfilled().IsMatch(text)) && IsForPlayers(graphic) =>
            $"\"{text}\" in {PlaceOf(graphic)} is no text for a player",
        // Without its picture an image is a plain rectangle, and only a forgotten one is white.
        Image { Sprite: null } or RawImage { Texture: null } when graphic.Color == Color.White && graphic.GetComponent<Mask>() is null =>
            $"no picture in {PlaceOf(graphic)}",
        _ => null,
    };

    public static bool IsSeen(Graphic graphic)
    {
        for (var at = graphic.Transform; at is not null; at = at.Parent)
            if (at.GetComponent<CanvasGroup>() is { Alpha: 0 } || at.GetComponent<Canvas>() is { Enabled: false })
                return false;
        return graphic is { Enabled: true, Color.A: > 0 };
    }

    public static string PlaceOf(Graphic graphic) =>
        $"{graphic.Transform.Parent?.Parent?.Name}/{graphic.Transform.Parent?.Name}/{graphic.Name}";

    /// <summary>The names of the object and of all above it.</summary>
    public static string PathOf(Transform? at) => at is null ? "" : at.Parent is null ? at.Name : $"{PathOf(at.Parent)}/{at.Name}";

    [GeneratedRegex("^[a-zA-Z][a-zA-Z0-9]*(_[a-zA-Z0-9.]+)+$")]
    private static partial Regex Key();

    [GeneratedRegex(@"\{\d+[}:]")]
    private static partial Regex Unfilled();
}
