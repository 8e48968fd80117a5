using Harbinet.Home;

namespace Zivazo;

/// <summary>Offers the match that the player dropped out of, once for each notice of the server.</summary>
public sealed class MatchRejoinAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public override float Priority => AuthorityPriority.MatchRejoin;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        // The seat is offered to the device that the player has gone on to.
        if (ServiceLocator.DeviceGuard.IsTaken)
            return AuthorityDirective.Break;
        var model = ServiceLocator.MatchRejoinDataModel;
        // Whoever has just given up isn't asked again on the very next screen.
        var mustWait = model.WasLeftOnPurpose && SceneObject.Scene.Name != MatchDestinations.Home;
        if (mustWait || model.Consume() is not { } notice)
            return AuthorityDirective.Continue;
        var context = PersistentMatchSceneContext.GetContext(notice);
        if (context.table is null)
            return AuthorityDirective.Continue;
        context.MatchRejoinData = notice;
        Attempt(context).Forget();
        return AuthorityDirective.Break;
    }

    static async Task Attempt(MatchSceneContext context)
    {
        try
        {
            if (await ServiceLocator.MultiplayerAsync.GetMatch(context.MatchId!) is null)
                return;
        }
        catch (Exception error) when (CallFailures.MayPass(error))
        {
            // The line has failed just now. Whoever wants to return will hear whether the match is over.
        }

        // The player may have gone on meanwhile. Whoever closes a popup over a waiting room leaves both.
        if (SceneManager.Find(MatchSceneController.SceneName) is not null)
            return;
        if (SceneManager.Find(WaitingRoomPanelSceneController.SceneName) is not null)
        {
            ServiceLocator.MatchRejoinDataModel.GiveBack(context.MatchRejoinData!);
            return;
        }

        if (MatchRejoinDataModel.Config.ClientReconnectionType == ReconnectionBehaviour.Automatic)
            await MatchRejoinDataModel.ExecuteMatchRejoinAsync(context);
        else
            ServiceLocator.NavigationSystem.EnqueueNavigation(MatchRejoinPopupSceneController.SceneName, context);
    }
}

/// <summary>Matches end in the chooser, so the offer may be due there too.</summary>
sealed class RejoinHome : IHomeFeature
{
    public void AddTo(HomeParts home)
    {
        home.AddCheck<MatchRejoinAuthority>(CheckPlace.Both);
        home.AddCheck<MissedMatchAuthority>(CheckPlace.Both);
    }
}
