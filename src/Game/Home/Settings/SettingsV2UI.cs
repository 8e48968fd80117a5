namespace Harbinet.Home;

/// <summary>Effects, music and the track that plays.</summary>
public sealed class SettingsV2UI : Component
{
    SnapScroll track = null!;

    /// <summary>The community's page. Without an address there is no button for it.</summary>
    static string PageAddress => AppLinks.Current.communityPage;

    static MusicController Music => MusicController.Instance;

    public static SettingsPage Page() => new("settings_sound",
    [
        (12, SoundSwitches.Height, SoundSwitches.Build(OnSoundEffectsToggled, OnMusicToggled)),
        (30, 220, Driven<SettingsV2UI>(Tracks)),
        .. PageAddress == ""
            ? []
            : new (float, float, Element)[] { (20, 110, CreamButton("settings_follow_us".GetLocalization(), FollowUsClick)) },
    ]);

    public static void FollowUsClick() => AppLinks.OpenPage(PageAddress);

    public static void OnSoundEffectsToggled(bool isOn) => FXController.FXEnabled.Value = isOn;

    public static void OnMusicToggled(bool isOn) => Music.SetMusicState(isOn);

    public void NextTrack()
    {
        Music.NextTrack();
        track.CenterOn(Music.GetCurrentTrackValue());
    }

    public void PreviousTrack()
    {
        Music.PreviousTrack();
        track.CenterOn(Music.GetCurrentTrackValue());
    }

    /// <summary>The page comes again with each change of tab, and the track may be another one by then.</summary>
    protected override void OnEnable() =>
        track.autoCenterOnEnable = track.ScrollContent!.Children.ElementAtOrDefault(Music.GetCurrentTrackValue()) as RectTransform;

    /// <summary>The list can be dragged, too.</summary>
    static void OnTrackCentered(int index, RectTransform item)
    {
        if (index != Music.GetCurrentTrackValue())
            Music.SelectTrack(index);
    }

    static Element Tracks(SettingsV2UI it) => Area(
        SettingsLook.Heading("settings_track", 0, 8),
        Well(
            ScrollView(Axis.Horizontal, 0, [.. Music.soundtracksList.Select(static (_, index) => Track(index + 1))]).Named("tracks")
                .Fill(120, 8, 120, 8).With<SnapScroll>(snap =>
                {
                    it.track = snap;
                    snap.enableScaling = true;
                    snap.unfocusedPortraitScale = 0.66f;
                    snap.centeringSpeed = 5;
                    snap.autoCenterOnEnableInstant = true;
                    snap.ElementCentered.AddListener(OnTrackCentered);
                }),
            RoundButton("teal", "glyphs/back", it.PreviousTrack, Theme.TouchTarget).Named("previous-track").At(new Vector2(0, 0.5f), 68),
            RoundButton("teal", "glyphs/back", it.NextTrack, Theme.TouchTarget).Named("next-track").At(new Vector2(1, 0.5f), -68).Mirrored()
        ).Top(136, 76));

    static Element Track(int number) =>
        Area(IconAndText("glyphs/music", 44, Theme.Teal,
            Text("track".GetLocalization(number) is { Length: > 0 } name ? name : "PISTE", 40, weight: FontWeight.ExtraBold)))
            .Layout(250, 100);
}

static class SettingsLook
{
    public static Element Heading(string key, float down, float side = Theme.PanelPadding + 8) =>
        Text(key.GetLocalization(), 44, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Top(64, down, side);

    public static Element Setting(string key, PersistentBool setting) => Setting(key, setting.Value, isOn => setting.Value = isOn);

    /// <summary>A well with a switch that says "On" or "Off".</summary>
    public static Element Setting(string key, bool isOn, Action<bool> changed)
    {
        TextLabel state = null!;
        return Well(
            Text(key.GetLocalization(), 32, align: TextAlignment.CapitalLeft).Fill(34, 0, 300, 0),
            Text(Word(isOn), Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalRight)
                .Fill(right: 160).Out<TextLabel>(label => state = label),
            Switch(isOn, value =>
            {
                changed(value);
                state.Text = Word(value);
            }).Named(key).At(new Vector2(1, 0.5f), -84)).Layout(height: 92);

        static string Word(bool isOn) => (isOn ? "On" : "Off").GetLocalization();
    }
}
