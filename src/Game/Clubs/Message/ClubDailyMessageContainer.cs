using Harbinet.Players;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Club;

/// <summary>The beginning of the daily message, on a note. Members who can't write one see it only when there is one.</summary>
public sealed class ClubDailyMessageContainer : Component
{
    public TextLabel message = null!;
    public SceneObject featureContent = null!, notification = null!;
    public Button editMessageButton = null!, fullMessageButton = null!;
    public Color notMessageColor = Theme.Muted, messageColor = Theme.Ink;
    public int previewMessageLength = 90;

    internal static string ReadKey => "ClubDailyMessage_" + ServiceLocator.UserId;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    public static bool IsShown =>
        Clubs.clubData is { } club && (Clubs.HasDailyMessage || club.CanEditDailyMessage(ServiceLocator.UserId ?? ""));

    public static Element Build() => Driven<ClubDailyMessageContainer>(static note => Area(
        Picture("clubs/note").Fill(),
        Text("", 28, align: CapitalLeft, wrap: true).Verbatim().Fill(60, 10, 120, 12).Out<TextLabel>(label => note.message = label),
        RoundButton("cream", "glyphs/edit", OnOpenMessageClicked, 72).Named("edit message").At(new Vector2(1, 0.5f), -66, 0)
            .Out<Button>(button => note.editMessageButton = button),
        Picture("ui/badge").Size(30, 30).At(Vector2.One, -8, -6).Do(built => note.notification = built)
    ).Pressable(OnOpenMessageClicked).AsGround().Named("daily message")
        .Out<Button>(button => note.fullMessageButton = button).Do(built => note.featureContent = built));

    public static void OnOpenMessageClicked() => ClubChatKeyboardController.OpenDailyMessagePopup();

    public void UpdateData(ZivazoClubData? clubdata)
    {
        if (clubdata is null)
            return;
        var (canEdit, hasMessage) =
            (clubdata.CanEditDailyMessage(ServiceLocator.UserId ?? ""), !string.IsNullOrWhiteSpace(clubdata.message));
        notification.SetActive(hasMessage && Preferences.GetString(ReadKey) != clubdata.messageWrittenDate);
        featureContent.SetActive(hasMessage || canEdit);
        editMessageButton.SceneObject.SetActive(canEdit);
        fullMessageButton.Interactable = hasMessage || canEdit;
        message.Text = hasMessage ? FormatDailyMessagePreview(clubdata.message) : "club_daily_message_placeholder".GetLocalization();
        message.Color = hasMessage ? messageColor : notMessageColor;
    }

    /// <summary>On one line, and cut where it is long. The label takes it as it was typed.</summary>
    public string FormatDailyMessagePreview(string dailyMessage)
    {
        if (dailyMessage.Length > previewMessageLength)
            dailyMessage = $"{dailyMessage[..previewMessageLength]} (…) {"read_me".GetLocalization()}";
        return dailyMessage.Replace('\n', ' ');
    }

    protected override void OnEnable()
    {
        Clubs.ClubDataChangedEvent += UpdateData;
        ListenWhileEnabled(ServiceLocator.ClubReloadEvent, OnReload);
        UpdateData(Clubs.clubData);
    }

    protected override void OnDisable() => Clubs.ClubDataChangedEvent -= UpdateData;

    void OnReload(ClubReloadEvent.Type type) => UpdateData(Clubs.clubData);
}
