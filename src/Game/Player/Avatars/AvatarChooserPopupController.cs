using Harbinet.Analytics.Events;
using Harbinet.Players;

namespace Harbinet.Avatars;

/// <summary>Lets the player choose a portrait and a name. Nothing changes until both are saved.</summary>
public sealed class AvatarChooserPopupController : PopupSceneController
{
    public const int Columns = 4;

    const int MostWithoutScrolling = 12;

    public ProfileFillerV2 preview = null!;
    public ScrollRect scrollView = null!;
    public InputField nameField = null!;
    public TextLabel obtainedText = null!, lockedText = null!;
    public SceneObject middleContainer = null!, chooseButton = null!, lockedNotice = null!;

    /// <summary>Takes the taps on the name until it is being edited.</summary>
    public SceneObject nameCover = null!;

    AvatarSelectedEvent selected = new();
    string lastSelectedId = "";
    Texture? socialPicture;

    /// <summary>What the field held when editing began; none while it shows the name's display form.</summary>
    string? nameBeforeEditing;

    bool isSaving;
    Dictionary<string, string> draft = [];

    static RuzuraDeze User => ServiceLocator.RuzuraDeze!;

    static string GuestWord => "Guest".GetLocalization();

    public void OnAvatarSelected(string avatarId)
    {
        lastSelectedId = draft["avatar"] = avatarId;
        chooseButton.SetActive(IsChoosable(avatarId));
        lockedNotice.SetActive(!IsChoosable(avatarId));
        lockedText.Text = HowToUnlock(avatarId);
        preview.SetUserPicTexture(avatarId.Length == 0 ? socialPicture : ServiceLocator.AvatarsBundleConfig[avatarId]);
    }

    /// <summary>The display form is shortened and in capitals, so the name itself takes its place.</summary>
    public void OnEditStart()
    {
        if (nameBeforeEditing is null)
            BeginEditing();
        nameField.Select();
    }

    public void SaveProfile()
    {
        if (!isSaving)
            Save().Forget();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        preview.Show(User);
        draft = ScenesOmnibus.GetDraft(SceneObject.Scene!.Name);
        var typed = draft.GetValueOrDefault("name");
        ShowName();
        ListenWhileEnabled(nameField.OnValueChanged, KeepName);
        if (typed is not null)
        {
            BeginEditing();
            nameField.Text = typed;
        }

        // What is known shows at once; the server's answer then adds what was won meanwhile.
        Build(draft.GetValueOrDefault("avatar", User.OwnedAvatars.Contains(User.AvatarId ?? "") ? User.AvatarId! : ""));
        Reload().Forget();
    }

    static bool IsChoosable(string avatarId) => avatarId.Length == 0 || User.OwnedAvatars.Contains(avatarId);

    static string HowToUnlock(string avatarId)
    {
        var feature = Array.Find(ServiceLocator.MainConfig.avatarsConfigs, avatar => avatar.Id == avatarId)?.Feature;
        return User.Achievements.list.Find(achievement => achievement.ID == feature) is { } goal
            ? "avatars_unlock_by".GetLocalization(goal.DescriptionKey.GetLocalization(goal.Multiplier))
            : "avatars_locked".GetLocalization();
    }

    /// <summary>"Guest 123" keeps the marker, and so stays a guest's name in every language.</summary>
    static string NameToSend(string typed) =>
        typed.StartsWith(GuestWord, StringComparison.Ordinal) && int.TryParse(typed.Split(' ')[^1], out _)
            ? typed.Replace(GuestWord, PlayerNames.GuestMarker)
            : typed;

    async Task Reload()
    {
        var known = User.OwnedAvatars;
        await AvatarAppLoadingOperation.LoadOwnedAvatars(User);
        if (this.IsPresent() && !known.SequenceEqual(User.OwnedAvatars))
            Build(lastSelectedId);
    }

    void Build(string selectedId)
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        var listed = ServiceLocator.MainConfig.avatarsConfigs.Where(avatar => avatar.Visibility <= now)
            .OrderByDescending(static avatar => avatar.Visibility)
            .ThenByDescending(static avatar => avatar.Feature, StringComparer.Ordinal).ToArray();
        var isLong = listed.Length > MostWithoutScrolling;
        scrollView.SceneObject.SetActive(isLong);
        middleContainer.SetActive(!isLong);
        var grid = (isLong ? scrollView.SceneObject : middleContainer).GetComponentInChildren<GridLayoutGroup>()!.Transform;
        grid.Clear();
        selected = new();
        selected.AddListener(OnAvatarSelected);

        AddSocialCell(grid);
        foreach (var avatar in listed)
            AddCell(grid, avatar.Id).Initialize(
                avatar.Id, ServiceLocator.AvatarsBundleConfig[avatar.Id],
                isCurrent: avatar.Id == User.AvatarId, isLocked: !avatar.IsFree && !IsChoosable(avatar.Id));
        grid.Build([.. Enumerable.Repeat(Kit.EmptyCell(), Columns - (listed.Length + 1) % Columns)]);
        obtainedText.Text = $"{"avatars_obtained".GetLocalization()} {User.OwnedAvatars.Count}/{listed.Length}";
        selected.Invoke(selectedId);
    }

    AvatarImageButton AddCell(Transform grid, string name) =>
        AvatarImageButton.Build(selected).Named(name)(grid).GetComponent<AvatarImageButton>()!;

    void AddSocialCell(Transform grid)
    {
        var cell = AddCell(grid, "social");
        cell.Initialize("", null, isCurrent: !User.OwnedAvatars.Contains(User.AvatarId ?? ""), isLocked: false);
        TextureFiller.GetTexture(User.SocialNetwork, User.SocialNetworkId, avatarId: null, picture =>
        {
            socialPicture = picture;
            cell.OrNull()?.SetPicture(picture);
        });
    }

    void ShowName()
    {
        (nameField.Text, nameBeforeEditing) = (RuzuraDeze.FormatUserName(User.Username), null);
        nameCover.SetActive(true);
        draft.Remove("name");
    }

    void BeginEditing()
    {
        nameField.Text = nameBeforeEditing = User.Username.Replace(PlayerNames.GuestMarker, GuestWord);
        nameCover.SetActive(false);
    }

    void KeepName(string typed) => draft["name"] = typed;

    async Task Save()
    {
        isSaving = true;
        try
        {
            var name = SaveName();
            await Task.WhenAll(SaveAvatar(lastSelectedId), name);
            if (await name && this.IsPresent())
                Close();
        }
        catch (Exception)
        {
            PlayerToast.Error("RequestError");
            throw;
        }
        finally
        {
            isSaving = false;
        }
    }

    static async Task SaveAvatar(string avatarId)
    {
        if (avatarId == (User.AvatarId ?? "") || !IsChoosable(avatarId))
            return;
        await Services.Get<ISorvelClient>().RpcAsync<Avatars_ChangeAvatarRequest, Avatars_ChangeAvatarResponse>(
            Avatars_ChangeAvatarRequest.Call, new() { avatarId = avatarId });
        ServiceLocator.Analytics.SendEvent(ProfileChangepicture.GetWith(avatarId.Length == 0 ? "none" : avatarId));
        User.AvatarId = avatarId;
    }

    /// <returns>False when the server has refused the name.</returns>
    async Task<bool> SaveName()
    {
        var (oldName, newName) = (User.Username, NameToSend(nameField.Text.Trim(' ')));
        if (nameBeforeEditing is null || nameField.Text == nameBeforeEditing
            || RuzuraDeze.FormatUserName(oldName) == RuzuraDeze.FormatUserName(newName))
            return true;
        var answer = await ServerEventHandler.CallEventAsync<UserName_ChangeUserNameRequest, UserName_ChangeUserNameResponse>(
            new() { name = newName });
        var isAccepted = answer.code == UserName_ChangeUserNameResponse.SUCCESS;
        if (isAccepted)
        {
            ServiceLocator.Analytics.SendEvent(ProfileChangename.GetWith(oldName));
            User.Username = newName;
            PlayerToast.Info("username_change_success");
        }
        else
            PlayerToast.Error("username_refused");
        if (this.IsPresent())
            ShowName();
        return isAccepted;
    }
}
