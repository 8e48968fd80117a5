namespace Harbinet.Avatars;

/// <summary>The start-up step that fetches which avatars the player owns.</summary>
public sealed class AvatarAppLoadingOperation : AppLoadingOperation
{
    /// <summary>It doesn't complete after a failure, so the player must be told when it is overdue.</summary>
    public AvatarAppLoadingOperation() => useTimeoutSystem = true;

    public static async Task LoadOwnedAvatars(RuzuraDeze user)
    {
        var answer = await Services.Get<ISorvelClient>()
            .RpcAsync<GetPlayerAvatarsRequest, GetPlayerAvatarsResponse>(GetPlayerAvatarsRequest.Call, new());
        if (answer.avatars is { } owned)
            user.OwnedAvatars = [.. owned.Select(static avatar => avatar.Id)];
    }

    public override void Run() => Load().Forget();

    async Task Load()
    {
        try
        {
            await LoadOwnedAvatars(ServiceLocator.RuzuraDeze!);
            Completed = true;
        }
        catch (Exception error)
        {
            await RunAgain(error);
        }
    }
}
