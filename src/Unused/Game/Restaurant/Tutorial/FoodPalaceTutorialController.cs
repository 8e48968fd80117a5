namespace Harbinet.Restaurant;

/// <summary>The long form stays on its last page, which has a button to begin.</summary>
public sealed class FoodPalaceTutorialController : PageTutorial
{
    public SceneObject startTutorial = null!;

    protected override void OnLastPage() => startTutorial.SetActive(true);
}
