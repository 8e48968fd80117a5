namespace Zivazo;

/// <summary>Sound and music, each with a switch and a volume.</summary>
public static class SoundSwitches
{
    public const float Height = 2 * LineHeight + 24;

    const float LineHeight = 104;

    /// <param name="inMatch">A match has music of its own.</param>
    public static Element Build(bool inMatch) =>
        Build(static isOn => FXController.FXEnabled.Value = isOn, isOn => MusicController.Instance.SetMusicState(isOn, fromGame: inMatch));

    public static Element Build(Action<bool> soundSwitched, Action<bool> musicSwitched) => Well(
        Line(0, "glyphs/sound", "pause_sound", FXController.FXEnabled.Value, FXController.FXVolume.Value,
            soundSwitched, static volume => FXController.FXVolume.Value = volume)
            .Out<Slider>(static slider => slider.SceneObject.AddComponent<VolumeSample>()),
        Line(1, "glyphs/music", "pause_music", MusicController.Instance.GetMusicState(), MusicController.Instance.Volume.Value,
            musicSwitched, MusicController.Instance.SetVolume));

    /// <summary>The volume rests while the switch is off.</summary>
    static Element Line(int line, string glyph, string key, bool isOn, float volume, Action<bool> switched, Action<float> changed)
    {
        Slider slider = null!;
        CanvasGroup group = null!;
        return Area(
                Icon(glyph, 48, Theme.Muted).At(new Vector2(0, 0.5f), 42),
                Text(key.GetLocalization(), 32, align: TextAlignment.CapitalLeft).Size(220, 60).At(new Vector2(0, 0.5f), 196),
                SlideBar(volume, changed).Size(300, 61).At(new Vector2(1, 0.5f), -300).Named(key + "_volume")
                    .Out<Slider>(it => slider = it).With<CanvasGroup>().Out<CanvasGroup>(it => group = it),
                Switch(isOn, value =>
                {
                    switched(value);
                    Rest(!value);
                }).At(new Vector2(1, 0.5f), -62).Named(key))
            .Top(LineHeight, 12 + line * LineHeight, 20).Do(_ => Rest(!isOn));

        void Rest(bool rests)
        {
            slider.Interactable = !rests;
            group.Alpha = rests ? 0.4f : 1;
        }
    }
}
