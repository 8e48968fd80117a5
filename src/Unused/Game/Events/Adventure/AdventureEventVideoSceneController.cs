namespace Harbinet.Events.Adventure;

/// <summary>
/// A small popup that swaps the mission after a video. Only the gallery shows it; the mission's own popup asks by itself.
/// </summary>
public sealed class AdventureEventVideoSceneController : PopupSceneController
{
    public AdventureDataGetter adventureDataGetter = ServiceLocator.AdventureDataGetter;

    public void OnVideoButtonPressed() => adventureDataGetter.ChangeMission(Close);
}
