using Harbinet.Home;

namespace Harbinet.DailyMissionsV2;

/// <summary>
/// Says what is new on the missions' screen, once on each device: that a mission can be swapped, and that the first gift is full. The
/// buttons in question stand out of the darkened screen until one is pressed.
/// </summary>
public sealed class MissionHints : Component
{
    const string Swap = "mission_hint_swap", Gift = "mission_hint_gift";

    public ObjectEnhancer objectEnhancer = null!;

    readonly Dictionary<string, SceneObject> words = [];
    string? told;

    public NewDailyMissionPopupEvent NewMissions { get; } = new();

    public NewDailyPrizePopupEvent NewPrize { get; } = new();

    /// <summary>Some button stands out.</summary>
    public bool IsOpen => objectEnhancer.overlay!.Enabled;

    public static Element Build() => Driven<MissionHints>(static hints => Area(
        Fill(Theme.Scrim.WithAlpha(0.72f)).Blocking()
            .With<ObjectEnhancer>(it => (hints.objectEnhancer = it).overlay = it.GetComponent<Image>())
            .With<Button>(button => button.OnClick.AddListener(hints.Close)).AsGround().Named("hint shade")
            .Do(static built => built.GetComponent<Image>()!.Enabled = false),
        // At the weekly gift: above its name, or beside it.
        hints.Words(Swap).Width(930).Shaped(static (balloon, isWide) => Speech.PointLeftOrDown(balloon, !isWide))
            .In(new(0.5f, 0.5f, 0, 590), new(0.5f, 0.5f, 91, -206)),
        // Above the gift's button. Across the gift's card is narrow.
        hints.Words(Gift).Shaped(static (balloon, isWide) => balloon.SizeDelta = new Vector2(isWide ? 500 : 630, 150))
            .In(new(0.5f, 0.5f, -204, 459), new(0.5f, 0.5f, -672, -172))));

    public void TellOfMissions() => Tell(Swap, NewMissions.RaiseEvent);

    public void TellOfGift() => Tell(Gift, NewPrize.RaiseEvent);

    /// <summary>For a player who needs no hints.</summary>
    public static void MarkSeen() => Array.ForEach([Swap, Gift], static hint => Preferences.SetInt(KeyOf(hint), 1));

    public void Close() => objectEnhancer.Unenhance();

    protected override void OnUpdate()
    {
        foreach (var (hint, balloon) in words)
            balloon.SetActiveIfNot(IsOpen && hint == told);
    }

    Element Words(string hint) => Balloon("left", true, Text(hint.GetLocalization(), 36, wrap: true).Named("hint"))
        .Containing(Picture("ui/balloon-hot-tail-down").Named("Tail down").At(new Vector2(0.5f, 0), 0, 5)).Size(780, 170).Hidden()
        .Do(built =>
        {
            words[hint] = built;
            Speech.PointLeftOrDown(built.RectTransform!, isWide: true);
        });

    static string KeyOf(string hint) => Preferences.Everywhere($"[MissionHints]{hint}");

    void Tell(string hint, Action lift)
    {
        if (IsOpen || Preferences.HasKey(KeyOf(hint)))
            return;
        lift();
        // Without a button to press there was nothing to say.
        if (!IsOpen)
            return;
        Preferences.SetInt(KeyOf(hint), 1);
        told = hint;
    }
}
