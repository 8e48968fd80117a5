using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>
/// Another player's profile, with the buttons to befriend, mute and report. It stays open while they work. Computer players
/// have no account to do any of that to.
/// </summary>
public sealed class OtherProfilePanelManager : TablePopup
{
    const float FactsHeight = 196;

    bool isFriend;
    bool isMuted;
    Button friendButton = null!;
    TextLabel friendText = null!;
    TextLabel muteText = null!;

    public void Show(
        Texture? picture, string name, bool isFriend, bool isRequestPending, bool isMuted,
        Action addFriend, Action removeFriend, Action report, Action mute, Action unmute, RuzuraDeze profile)
    {
        if (profile.UserId.Length == 0)
        {
            ShowComputerPlayer(picture, name);
            return;
        }

        // Little is known of some players.
        Element[] facts = [.. Facts(profile)];
        var size = new Vector2(860, 574 + (facts.Length > 0 ? FactsHeight : -24));
        Open(size, picture, name,
            WideRow(Theme.ButtonGap, facts).Top(FactsHeight, 212, Theme.PanelPadding),
            SunButton("", () => (this.isFriend ? removeFriend : addFriend)(), "glyphs/friends").Named("friend")
                .Out<Button>(button => friendButton = button).Out<TextLabel>(label => friendText = label).Bottom(116, 180, Theme.PanelPadding),
            WideRow(Theme.ButtonGap,
                CreamButton("", () => (this.isMuted ? unmute : mute)(), "glyphs/chat").Named("mute").Out<TextLabel>(label => muteText = label),
                CreamButton("profile_report".GetLocalization(), report, "glyphs/flag").Named("report")).Bottom(104, 52, Theme.PanelPadding));
        SetButtons(isFriend, isRequestPending, isMuted);
    }

    void ShowComputerPlayer(Texture? picture, string name) => Open(new Vector2(700, 300), picture, name,
        Text("profile_computer".GetLocalization(), 32, Theme.Muted, FontWeight.SemiBold).Top(44, 204, 60));

    void Open(Vector2 size, Texture? picture, string name, params Element[] below) => Open("profile", () => new PopupShape(size, 130), PaperPanel(
            Portrait("bob", ring: "ring-gold", size: 230).At(new Vector2(0.5f, 1), 0, -8)
                .Do(portrait => ShowPicture(portrait.Find("Picture")!, picture)),
            Text(name, Theme.TitleText, weight: FontWeight.ExtraBold).Do(built => built.GetComponent<TextLabel>()!.RichText = false).Top(64, 128, 60),
            Area(below),
            RoundButton("coral", "glyphs/close", OnExitPressed, 92).At(Vector2.One, -20, -12).Named("close")),
        OnExitPressed);

    public void SetButtons(bool isFriend, bool isRequestPending, bool isMuted)
    {
        if (!IsOpen)
            return;
        (this.isFriend, this.isMuted) = (isFriend, isMuted);
        friendButton.Interactable = isFriend || !isRequestPending;
        friendText.Text = (isFriend ? "profile_remove_friend" : isRequestPending ? "profile_friend_asked" : "profile_add_friend").GetLocalization();
        muteText.Text = (isMuted ? "profile_unmute" : "profile_mute").GetLocalization();
    }

    public void OnExitPressed() => Close();

    static void ShowPicture(SceneObject portrait, Texture? picture)
    {
        if (picture.IsPresent())
            portrait.GetComponent<Image>()!.Sprite = new Sprite(picture);
    }

    static IEnumerable<Element> Facts(RuzuraDeze profile)
    {
        if (profile.Level > 0)
            yield return Fact("icons/star", "profile_level", profile.Level);
        if (profile.Grade > 0)
            yield return Fact("icons/medal-gold", "profile_grade", profile.Grade);
        if (profile.Coins > 0)
            yield return Fact("icons/coin", "profile_coins", profile.Coins);
    }

    static Element Fact(string icon, string key, long value) => Well(
        Icon(icon, 64).At(new Vector2(0.5f, 1), 0, -50),
        Text(value.ToString("N0"), 38, weight: FontWeight.ExtraBold).Top(50, 88, 10),
        Text(key.GetLocalization(), Theme.LabelText, Theme.Muted).Top(34, 142, 10));
}
