namespace Harbinet.App;

/// <summary>The game's version, and the ways to its makers.</summary>
public sealed class InfoUI : Component
{
    public TextLabel versionText = null!;

    /// <summary>Needs the room of a notice.</summary>
    public static Element Build(Action close) => Area().With<InfoUI>(info => info.Transform.Build(
        NoticePanel("news", "appName".GetLocalization(), close,
            NoticeText("").Out<TextLabel>(built => info.versionText = built),
            CreamButton("loading_error_contact".GetLocalization(), MailButton, "glyphs/mail").Named("mail"),
            TealButton("info_community".GetLocalization(), FacebookButton, "glyphs/friends").Named("community"))));

    public static void MailButton() => AppLinks.WriteToSupport(
        "Info " + "appName".GetLocalization(),
        AppLinks.MailText("HelpDeskMessage", "\n\n{0} {1}", ServiceLocator.UserId,
            RuzuraDeze.FormatUserName(ServiceLocator.RuzuraDeze?.Username)));

    public static void FacebookButton() => AppLinks.OpenPage(AppLinks.Current.communityPage);

    protected override void OnEnable() =>
        versionText.Text =
            (PhraseLocalization.GetTranslationText("ZivazoVersion") ?? "Pelmora versione n. {0}").FillIn("", Application.Version);
}
