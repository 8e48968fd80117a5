namespace Harbinet.App;

/// <summary>The first start's notice: the terms to accept, and then the switches for music and effects.</summary>
public sealed class TermsAndConditionsPopup : Component
{
    const string AcceptedKey = "TTC_ACCEPTED";

    public string termsURL = AppLinks.Current.termsPage;
    public SceneObject termsContent = null!;
    public SceneObject gameModeContent = null!;
    public TextLabel musicLabel = null!;
    public TextLabel effectsLabel = null!;

    public static bool Accepted
    {
        get => Preferences.HasKey(AcceptedKey);
        set
        {
            if (value)
                Preferences.SetInt(AcceptedKey, 1);
            else
                Preferences.Delete(AcceptedKey);
        }
    }

    /// <summary>Needs the room of a notice.</summary>
    public static Element Build(Action play) => Area().With<TermsAndConditionsPopup>(popup =>
    {
        popup.termsContent = NoticePanel("terms", "terms_title".GetLocalization(), null,
            NoticeText("terms_text".GetLocalization()),
            CreamButton("terms_read".GetLocalization(), popup.PrivacyTerms).Named("terms"),
            SunButton("terms_accept".GetLocalization(), popup.Accept).Named("accept"))(popup.Transform);
        popup.gameModeContent = NoticePanel("news", "terms_welcome".GetLocalization(), null,
            Column(Theme.ButtonGap,
                Line("music", MusicController.Instance.GetMusicState(), popup.SetMusic, built => popup.musicLabel = built),
                Line("effects", FXController.FXEnabled.Value, popup.SetEffects, built => popup.effectsLabel = built)),
            SunButton("terms_play".GetLocalization(), play).Named("play"))(popup.Transform);
    });

    public void Accept()
    {
        Accepted = true;
        Show();
    }

    public void PrivacyTerms() => AppLinks.OpenPage(termsURL);

    protected override void OnStart() => Show();

    static Element Line(string name, bool isOn, Action<bool> switched, Action<TextLabel> takeLabel) => Well(
        Text("", 34, align: TextAlignment.CapitalLeft).Fill(36, 0, 180, 0).Out(takeLabel),
        Switch(isOn, switched).At(new Vector2(1, 0.5f), -92).Named(name)).Layout(height: 100);

    static string Label(string key, bool isOn) => (PhraseLocalization.GetTranslationText(key) ?? "{0}").FillIn("", isOn ? "ON" : "OFF");

    void SetMusic(bool isOn)
    {
        MusicController.Instance.SetMusicState(isOn);
        Show();
    }

    void SetEffects(bool isOn)
    {
        FXController.FXEnabled.Value = isOn;
        Show();
    }

    void Show()
    {
        termsContent.SetActive(!Accepted);
        gameModeContent.SetActive(Accepted);
        musicLabel.Text = Label("music_parameter", MusicController.Instance.GetMusicState());
        effectsLabel.Text = Label("effects_parameter", FXController.FXEnabled.Value);
    }
}
