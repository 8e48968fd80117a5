using Harbinet.Players;
using Harbinet.Social;
using Harbinet.Sorvel.Clubs;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.Club;

/// <summary>The form by which a club is founded or changed.</summary>
public sealed class CreateClubPopupController : Component
{
    const string Tokens = "currency.tokens";

    public ClubIconFiller crest = null!;
    public InputField nameField = null!, descriptionField = null!;
    public TextLabel popupTitle = null!, createText = null!, nameCaption = null!, nameSubtitle = null!;
    public ClubDivisionChooser divisionChooser = null!;
    public ClubTypeChooser typeChooser = null!;

    CreateClubIconContext? context;
    ZivazoClubData? clubData;
    int backgroundIndex, shapeIndex, symbolIndex;
    bool isEditingClub;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    static INavigationSystem Navigation => ServiceLocator.NavigationSystem;

    static ClubsConfig Rules => ServiceLocator.MainConfig.clubs;

    public void InitPopup(CreateClubIconContext context)
    {
        (this.context, clubData, isEditingClub) = (context, context.clubData, context.isEditing);
        var (isNew, parts) = (clubData is null, ServiceLocator.ClubsIconsController.ConfigOrPackaged);
        nameField.Interactable = isNew;
        nameField.SceneObject.GetOrAdd<CanvasGroup>().Alpha = isNew ? 1 : 0.6f;
        nameField.Text = context.cachedTitle.Length > 0 ? context.cachedTitle : clubData?.name ?? "";
        descriptionField.Text = context.cachedDescription;
        nameSubtitle.Text = (isNew ? "club_name_not_changed" : "club_name_not_changed2").GetLocalization();
        nameCaption.Color = nameCaption.Color.WithAlpha(isNew ? 1 : 0.5f);
        divisionChooser.Skill = context.cachedMinDivision;
        typeChooser.IsPublic = context.cachedPublicType;
        popupTitle.Text = (isEditingClub ? "edit_club" : "club_create").GetLocalization();
        createText.Text = isNew
            ? "club_create_for".GetLocalization(Rules.CreationCost.Find(static cost => cost.id == Tokens)?.amount ?? 0)
            : "save".GetLocalization();
        backgroundIndex = PartOf(context.backgroundIndex, parts.backgrounds);
        shapeIndex = PartOf(context.shapeIndex, parts.shapes);
        symbolIndex = PartOf(context.symbolIndex, parts.symbols);
        crest.FillClub(shapeIndex, backgroundIndex, symbolIndex, clubData?.logo?.league ?? 0, 0);
    }

    public void OnCreateButtonPressed()
    {
        if (FriendActions.AreBlocked())
            return;
        var logo = new ClubLogoData(backgroundIndex, shapeIndex, symbolIndex, clubData?.logo?.league ?? 0);
        var (name, description) = (nameField.Text.Trim(), descriptionField.Text);
        if (clubData is not null)
        {
            Clubs.Edit(description, logo, TakeEdit, typeChooser.IsPublic, divisionChooser.Skill);
            return;
        }

        if (FundsController.ArePricesOutdated()
            || FundsController.ShouldShowNotEnoughCurrenciesPopup(
                "Create Club", Rules.CreationCost, showToast: false, SceneObject.Scene?.Name))
            return;
        if (name.Length < Rules.NameMin || name.Length >= Rules.NameMax)
            PlayerToast.Error("club_name_not_valid", Rules.NameMin, Rules.NameMax - 1);
        else if (description.Length < Rules.DescriptionMin || description.Length >= Rules.DescriptionMax)
            PlayerToast.Error("club_description_not_valid");
        else
            Clubs.Create(TakeCreation, name, description, logo, typeChooser.IsPublic, divisionChooser.Skill).Forget();
    }

    public void OnEditIconPressed()
    {
        if (!FriendActions.AreBlocked())
        {
            var form = new CreateClubIconContext { clubData = clubData, isEditing = isEditingClub };
            WriteTo(form);
            Navigation.NavigateImmediate(CreateClubIconPopup.SceneName, form);
        }
    }

    /// <summary>Another popup takes the form's place, and the way back builds it anew.</summary>
    protected override void OnDisable()
    {
        if (context is not null)
            WriteTo(context);
    }

    void WriteTo(CreateClubIconContext form)
    {
        (form.backgroundIndex, form.shapeIndex, form.symbolIndex) = (backgroundIndex, shapeIndex, symbolIndex);
        (form.cachedTitle, form.cachedDescription) = (nameField.Text, descriptionField.Text);
        (form.cachedPublicType, form.cachedMinDivision) = (typeChooser.IsPublic, divisionChooser.Skill);
    }

    static int PartOf(int index, IconPart[] parts) => index >= 0 ? index : Random.Shared.Next(parts.Length);

    /// <summary>After a refusal the form stays, with all that was typed.</summary>
    static void TakeCreation(ClubsOperationResponse answer)
    {
        if (answer is not { OperationCompleted: true, Club: { } club })
        {
            Refuse(answer);
            return;
        }

        ServiceLocator.AnalyticsWrapper.ClubCreate(club.id, 0, club.displayName, club.description, club.open ? "public" : "private");
        Clubs.ClubCreated(club);
        Navigation.EnqueueNavigationBack();
        Clubs.reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
    }

    static void Refuse(ClubsOperationResponse answer)
    {
        if (answer.ErrorCode == ClubsError.DESCRIPTION_INVALID)
            PlayerToast.Error("club_description_not_valid");
        else if (answer.ErrorCode == ClubsError.NAME_INVALID)
            PlayerToast.Error("club_name_taken");
        else
            PlayerToast.Error("club_creation_error", (answer.Error?.traslationKey ?? "RequestError").GetLocalization());
    }

    static void TakeEdit(ClubsOperationResponse answer)
    {
        Clubs.ReloadAfterClubOperation(answer);
        if (!answer.OperationCompleted)
        {
            Refuse(answer);
            return;
        }

        SubscribedClubs.Forget();
        Clubs.LoadChest().Forget();
        ScenesOmnibus.SetSceneContext(ClubInfoPopup.SceneName, new ClubInfoPopupContext(Clubs.clubData!, isMyClub: true));
        Navigation.EnqueueNavigationBack();
        PlayerToast.Info("social_club_modify_success");
        Clubs.reloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubStatus);
    }
}
