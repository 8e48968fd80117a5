using Harbinet.Players;

namespace Harbinet.Account;

public sealed record ChangeUserPopupTextKeys(string TitleKey, string SubtitleKey, string ConfirmKey, string CancelKey);

/// <summary>Shows the player before and after: with a new login, or signed out.</summary>
public sealed class UserLogoutPopupUI : PopupSceneController
{
    public const string SceneName = "UserChangePopup";

    /// <summary>What players know the kinds of logins by.</summary>
    static readonly Dictionary<SocialNetwork, string> SocialTexts = new()
    {
        [SocialNetwork.Facebook] = "login_kind_password",
        [SocialNetwork.FacebookLimited] = "login_kind_password",
        [SocialNetwork.SignInWithApple] = "login_kind_password",
        [SocialNetwork.HarbinetID] = "login_kind_code",
        [SocialNetwork.GooglePlus] = "login_kind_code",
    };

    static readonly Dictionary<ChangeUserPopupType, ChangeUserPopupTextKeys> TextKeys = new()
    {
        [ChangeUserPopupType.Logout] = new("disconnect_profile", "social_logout_subtitle", "disconnect", "cancel"),
        [ChangeUserPopupType.Migration] = new("migration_popup_title", "migration_popup_subtitle", "confirm", "cancel"),
    };

    public UserInfoPanel2 fromUserFiller = null!, toUserFiller = null!;
    public TextLabel titleText = null!, subTitleText = null!, cancelText = null!, confirmText = null!;
    public TextLabel fromCoinsText = null!, toCoinsText = null!, fromTokensText = null!, toTokensText = null!;
    public SceneObject fromKey = null!, toKey = null!;

    ChangeUserPopupContext? _context;
    bool isLeaving;

    public static string GetRandomGuestName() => RuzuraDeze.FormatUserName($"$GUEST$ {Random.Shared.Next(1111111, 9999999)}");

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not ChangeUserPopupContext { PopupType: var type } change)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }

        _context = change;
        var keys = TextKeys[type];
        titleText.Text = keys.TitleKey.GetLocalization();
        // Nobody reaches the home server from another machine.
        var subtitle =
            type == ChangeUserPopupType.Migration && ChosenServer.Address is null ? "migration_popup_subtitle_here" : keys.SubtitleKey;
        subTitleText.Text = subtitle.GetLocalization(SocialTexts[change.SocialNetwork].GetLocalization());
        confirmText.Text = keys.ConfirmKey.GetLocalization();
        cancelText.Text = keys.CancelKey.GetLocalization();

        var from = ServiceLocator.RuzuraDeze!;
        Fill(fromUserFiller, fromCoinsText, fromTokensText, from);
        Fill(toUserFiller, toCoinsText, toTokensText, UserAfter(change, from));
        fromKey.SetActive(type == ChangeUserPopupType.Logout);
        toKey.SetActive(type == ChangeUserPopupType.Migration);
    }

    public void Logout(bool confirm)
    {
        if (!confirm)
        {
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
            return;
        }

        switch (_context?.PopupType)
        {
            case ChangeUserPopupType.Migration:
                ServiceLocator.SocialManager.MigrationConfirmResponse(true);
                break;
            case ChangeUserPopupType.Logout when !isLeaving:
                ServiceLocator.SocialManager.LogoutAnalytics();
                LogoutAndReload().Forget();
                break;
        }
    }

    public async Task LogoutAndReload()
    {
        isLeaving = true;
        // There is nothing to cancel any more.
        using var overlay = BlackOverlayLoadingComponent.Show();
        try
        {
            var manager = ServiceLocator.SocialManager;
            await SocialNetworkManager.WithMigrationPopup(async () =>
            {
                await manager.SwitchToDevice();
                return true;
            });
            await manager.DropLogin();
            DefaultAuthenticationProvider.Leave();
            SocialNetworkManager.ReloadApp();
        }
        catch (Exception error)
        {
            isLeaving = false;
            ExceptionHandler.HandleException(error);
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
        }
    }

    static RuzuraDeze UserAfter(ChangeUserPopupContext change, RuzuraDeze from) => change switch
    {
        { PopupType: ChangeUserPopupType.Logout } => new() { Division = 1, Username = GetRandomGuestName() },
        { OtherUser: { UserId.Length: > 0 } other } => other,
        _ => new()
        {
            Username = GetRandomGuestName(),
            Coins = from.Coins,
            Tokens = from.Tokens,
            Division = from.Division,
            Grade = from.Grade
        },
    };

    static void Fill(UserInfoPanel2 filler, TextLabel coins, TextLabel tokens, RuzuraDeze user)
    {
        filler.Fill(user);
        filler.userName!.ShowName(user, Theme.Ink);
        // A guest to come has a name for show already.
        if (user.UserId.Length == 0)
            filler.userName!.Text = user.Username;
        coins.Text = CoreEngineFormatter.FormatNumber(user.Coins);
        tokens.Text = CoreEngineFormatter.FormatNumber(user.Tokens);
    }
}
