namespace Harbinet.Club;

/// <summary>The start-up step that loads the player's club. What needs to know of the club waits for it.</summary>
public sealed class ClubAppLoadingOperation : AppLoadingOperation
{
    public override void Run() => Load().Forget();

    async Task Load()
    {
        try
        {
            await ServiceLocator.ClubManager.FirstReloadClub();
            Completed = true;
        }
        catch (Exception error)
        {
            await RunAgain(error);
        }
    }
}
