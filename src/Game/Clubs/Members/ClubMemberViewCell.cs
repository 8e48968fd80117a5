using System.Globalization;
using Harbinet.Home;
using Harbinet.Players;
using Harbinet.Social;
using static Harbinet.Engine.TextAlignment;

namespace Harbinet.Club;

public readonly record struct ClubTitleColor(ClubTitle Title, Color Color);

/// <summary>A member of a club: who it is, what the club calls it, and what it has done for the chest.</summary>
public class ClubMemberViewCell : BaseScrollViewCell
{
    public ClubTitleColor[] titleColors =
        [new(ClubTitle.owner, Color.Hex("BF640C")), new(ClubTitle.coleader, Color.Hex("14787F")), new(ClubTitle.member, Theme.Muted)];

    public TextLabel nameText = null!, titleText = null!;
    public Image titleIcon = null!;
    public Image? contributionGround;
    public TextLabel? contributionText;
    public SceneObject? removeButton;
    public OnlineStatusRenderer? onlineStatusRenderer;
    public ProfileFillerV2? profileFiller;

    protected ClubUserScrollData? data;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    /// <summary>For another club's members.</summary>
    public static Element Build() => Cell<ClubMemberViewCell>(hasContribution: false, static _ => Area());

    public static Element BuildWithContribution() => Cell<ClubMemberViewCell>(hasContribution: true, static _ => Area());

    /// <summary>A row with a button that chooses the member as the next owner.</summary>
    public static Element BuildForChoice() => Cell<ClubMemberViewCell>(hasContribution: false, static cell =>
        TealButton("club_choose_owner".GetLocalization(), cell.OnPlayerSelected, size: 32)
            .Named("choose").Size(230, 84).At(new Vector2(1, 0.5f), -136, -2));

    public override void SetData(BaseScrollData row)
    {
        data = row as ClubUserScrollData;
        if (data is null)
            return;
        Name = data.name;
        nameText.ShowName(data.User, Theme.Ink);
        titleText.Text = $"club_{data.type}".GetLocalization() is { Length: > 0 } text ? text : data.type;
        titleText.Color = Array.Find(titleColors, entry => entry.Title == data.title).Color;
        titleIcon.SceneObject.SetActive(data.title != ClubTitle.member);
        if (data.title != ClubTitle.member)
            titleIcon.Sprite = Sprites.Get($"clubs/role-{data.title}");
        titleText.RectTransform.OffsetMin = titleText.RectTransform.OffsetMin with { X = data.title == ClubTitle.member ? 136 : 176 };
        profileFiller?.Show(data.User);
        // Nobody follows the members of other clubs, so nothing is known of them.
        onlineStatusRenderer?.SetUser(ServiceLocator.UserManager?.UserStatusDictionary.ContainsKey(data.id) == true ? data.User : null);
        removeButton?.SetActive(data.canBeRemoved);
        ShowContribution();
    }

    public void NavigateToProfile()
    {
        if (data is { DisableLink: false } row)
            ClubMembers.OpenProfile(row.id, row.previousSceneContext);
    }

    public void OnRemoveClicked() => ClubMembers.AskToRemove(data!.id, data.name);

    /// <summary>The player hands the club over to this member and leaves it.</summary>
    public void OnPlayerSelected() => ServiceLocator.ClubManager.ChangeOwner(
        data!.id,
        static answer =>
        {
            if (answer.OperationCompleted)
            {
                ServiceLocator.ClubManager.ClubLeft();
                ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
            }
            else
                ExceptionHandler.HandleException(
                    new InvalidOperationException($"Cannot leave club, error id: {answer.Error?.id}, message: {answer.Error?.message}"));
        },
        static () => Navigation.EnqueueNavigation(ClubScene.SceneName));

    protected static Element Cell<T>(bool hasContribution, Func<T, Element> aside) where T : ClubMemberViewCell, new() =>
        Driven<T>(cell => UserViewCell.PersonRow(
            cell.NavigateToProfile, portrait => cell.profileFiller = portrait, status => cell.onlineStatusRenderer = status,
            Text("", 32, weight: FontWeight.Bold, align: CapitalLeft).Fill(136, 50, 270, 12).Out<TextLabel>(label => cell.nameText = label),
            Icon("clubs/role-owner", 36).At(new Vector2(0, 0), 152, 36).Out<Image>(image => cell.titleIcon = image),
            Text("", Theme.LabelText, align: CapitalLeft).Fill(136, 18, 270, 58).Out<TextLabel>(label => cell.titleText = label),
            hasContribution
                ? Picture("ui/pill-sun").Size(112, 62).At(new Vector2(1, 0.5f), -180).Out<Image>(image => cell.contributionGround = image)
                    .Containing(
                        Text("", 32, weight: FontWeight.ExtraBold).Fill(8, 4, 8, 0).Out<TextLabel>(label => cell.contributionText = label))
                : Area(),
            aside(cell))).Layout(height: UserViewCell.RowHeight);

    void ShowContribution()
    {
        if (contributionText is null)
            return;
        var stands = data is { top3Contributor: true, contribution: > 0 };
        contributionText.Text = data!.contribution < 0 ? "-" : data.contribution.ToString(CultureInfo.InvariantCulture);
        contributionText.Color = stands ? Theme.OnSun : Theme.Muted;
        contributionGround?.Enabled = stands;
    }
}

/// <summary>A member with a menu.</summary>
public sealed class ClubMemberBaloonViewCell : ClubMemberViewCell
{
    public Transform baloonTarget = null!;

    public static new Element Build() => Cell<ClubMemberBaloonViewCell>(hasContribution: true, static cell =>
            RoundButton("cream", "glyphs/more", cell.OnMainButtonClicked, 84).AsSwitch().Named("menu").At(new Vector2(1, 0.5f), -62, -4)
                .Do(built => cell.baloonTarget = built.Transform))
        .Pressable<ClubMemberBaloonViewCell>(static cell => cell.OnMainButtonClicked()).AsGround().AsSwitch();

    public void OnMainButtonClicked()
    {
        if (data is ClubUserBaloonData row)
            row.baloonEvent.RaiseEvent((baloonTarget, row.buttonActions));
    }
}

static class ClubMembers
{
    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    /// <param name="clubContext">The club's popup, to which the profile leads back. Without one it closes like any other.</param>
    public static void OpenProfile(string userId, ISceneContext? clubContext) => PlayerProfiles.Open(userId, new()
    {
        previousScene = clubContext is null ? null : ClubInfoPopup.SceneName, previousSceneContext = clubContext, displayClubButton = false,
    });

    public static void AskToRemove(string playerId, string name) =>
        Navigation.NavigateImmediate(GenericPopupScene.SceneName, new GenericPopupDataContext
        {
            titleKey = "club_remove_user_title",
            descriptionKey = "club_remove_user_subtitle".GetLocalization(RuzuraDeze.FormatUserName(name).EscapeMarkup()),
            positiveAction = () =>
            {
                Navigation.EnqueueNavigationBack();
                ServiceLocator.ClubManager.RemovePlayer(playerId, static _ => { });
            },
        });
}
