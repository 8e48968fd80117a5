namespace Harbinet.Account;

public sealed class MigrationPopupSceneContext : ISceneContext
{
    public MigrationConfirmRequestEventArgs? args;
}

/// <summary>Fills the panel of "UserMigrationV2Popup".</summary>
public sealed class MigrationPopupSceneController : PopupSceneController
{
    public const string SceneName = "UserMigrationV2Popup";

    public UserMigrationConfirmPanel panel = null!;
    public UserMigrationV2PopupSceneController picture = null!;

    public override void SetContext(ISceneContext? context)
    {
        Log.Info($"[SocialNetwork] In Set context {context is MigrationPopupSceneContext}");
        if (context is not MigrationPopupSceneContext migration)
        {
            ServiceLocator.NavigationSystem.NavigateBackImmediate();
            return;
        }

        base.SetContext(context);
        Log.Info($"[SocialNetwork] Fill popup {migration.args is not null}");
        if (migration.args is { } args)
            panel.Fill(args);
        picture.SetContext(context);
    }
}

/// <summary>Shows the player's picture in "UserMigrationV2Popup".</summary>
public sealed class UserMigrationV2PopupSceneController : PopupSceneController
{
    public RawImage profilePic1 = null!;
    public RawImage? profilePic2;

    public override void SetContext(ISceneContext? context) =>
        TextureFiller.GetTexture(ServiceLocator.RuzuraDeze, picture => profilePic1.Texture = picture);
}

/// <summary>Offers "UserMigrationV2Popup" once on each device to each player who has an account code.</summary>
public sealed class GooglePlusMigrationAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    static string OfferedKey => "HasMigratedHBID_" + ServiceLocator.UserId;

    public override float Priority => AuthorityPriority.Migration;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (ServiceLocator.RuzuraDeze is not { IsHB: true } player || Preferences.GetInt(OfferedKey) == 1)
            return AuthorityDirective.Continue;
        if (player is { SocialNetwork: { } network, SocialNetworkId: { } id })
            ServiceLocator.SocialManager.GetUserPicUrl(network, id).Then(OpenPopup).Catch(error =>
            {
                ExceptionHandler.HandleException(error);
                OpenPopup("");
            });
        else
            OpenPopup("");
        return AuthorityDirective.Break;
    }

    public void OpenPopup(string url)
    {
        Preferences.SetInt(OfferedKey, 1);
        var player = ServiceLocator.RuzuraDeze!;
        ServiceLocator.NavigationSystem.EnqueueNavigation(MigrationPopupSceneController.SceneName, new MigrationPopupSceneContext
        {
            args = new()
            {
                manager = ServiceLocator.SocialManager, socialNetwork = SocialNetwork.GooglePlus,
                user = new() { userId = player.UserId, userName = player.Username, userPicUrl = url },
            },
        });
    }
}
