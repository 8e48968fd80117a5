using Harbinet.Social;

namespace Harbinet.Club;

public sealed class ChangeClubOwnershipSceneController : PopupSceneController;

/// <summary>The members to whom the owner can leave the club.</summary>
public sealed class ClubHeirs : BaseTabController
{
    public override async Task Load()
    {
        var clubs = ServiceLocator.ClubManager;
        await Frames.Until(() => clubs.clubData is not null, this);
        scrollDataList =
        [
            .. clubs.clubData!.members.Where(static member => member.type != nameof(ClubTitle.owner))
                .OrderBy(static member => member.displayName, StringComparer.CurrentCulture)
                .Select(static member => new ClubUserScrollData(member, canBeRemoved: true, previousSceneContext: null)),
            new EmptyData(),
        ];
        SetupScroll();
    }
}

[Scene(SceneName)]
sealed class ChangeClubOwnershipPopup : PopupScene<ChangeClubOwnershipSceneController>
{
    public const string SceneName = "ChangeClubOwnershipPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(ScreenShape.IsLandscape ? 880 : 1300);

    protected override Element Content(ChangeClubOwnershipSceneController popup) =>
        PopupPanel("club_ownership_title".GetLocalization(), popup.Close, false,
            Icon("notices/club-owner", 170).At(new Vector2(0, 1), 140, -178),
            Text("club_ownership_text".GetLocalization(), 32, Theme.Muted, align: TextAlignment.CapitalLeft, wrap: true)
                .Top(150, 104).Do(static text =>
                    (text.RectTransform!.OffsetMin, text.RectTransform.OffsetMax) =
                        (text.RectTransform.OffsetMin with { X = 250 }, text.RectTransform.OffsetMax with { X = -60 })),
            Driven<ClubHeirs>(static heirs => heirs.RowList(
                (typeof(ClubUserScrollData), ClubMemberViewCell.BuildForChoice()), (typeof(EmptyData), EmptyViewCell.Build())))
                .Fill(44, 44, 44, 286));
}
