namespace Harbinet.Restaurant;

/// <summary>A storey that is nothing but wall.</summary>
public sealed class FakeFloor : FoodPalaceActivableCell
{
    public Image background = null!;

    protected override void OnEnable() => background.Sprite = ServiceLocator.FoodPalaceManager.GetWallBackground();

    protected override void OnCellActivation(bool activation) => background.SceneObject.SetActive(true);
}
