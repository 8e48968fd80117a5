using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Harbinet.Engine;

namespace Harbinet.Tools.Touring;

/// <summary>What can be told to be wrong with a screen without looking at it.</summary>
static partial class Flaws
{
    static readonly Dictionary<Type, FieldInfo[]> Needed = [];

    public static IEnumerable<string> Of(HeadlessStage stage)
    {
        Canvas.ForceUpdate();
        return stage.Active<Graphic>().Where(IsSeen).Select(Flaw).OfType<string>()
            .Concat(stage.Active<Component>().Where(static component => component.Enabled).SelectMany(MissingParts));
    }

    /// <summary>Else a part that a scene forgot to hand to its controller shows only when the player comes to what needs it.</summary>
    static IEnumerable<string> MissingParts(Component component)
    {
        var type = component.GetType();
        if (!Needed.TryGetValue(type, out var fields))
            Needed[type] = fields = [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(IsNeeded)];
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
        TextLabel { Text: { } text } when (LooksLikeAKey(text) || Unfilled().IsMatch(text)) && IsForPlayers(graphic) => $"\"{text}\" in {PlaceOf(graphic)} is no text for a player",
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

    public static string PlaceOf(Graphic graphic) => $"{graphic.Transform.Parent?.Parent?.Name}/{graphic.Transform.Parent?.Name}/{graphic.Name}";

    [GeneratedRegex("^[a-zA-Z][a-zA-Z0-9]*(_[a-zA-Z0-9.]+)+$")]
    private static partial Regex Key();

    [GeneratedRegex(@"\{\d+[}:]")]
    private static partial Regex Unfilled();
}
