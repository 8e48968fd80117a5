namespace ZivazoV2;

/// <summary>The card table as the match scene sees it.</summary>
public sealed class UIManager : Component
{
    public bool IsMenuOpen => GetComponent<Marshall>()!.IsMenuOpen;

    public RectTransform ToastPlace => GetComponent<TableView>()!.ToastPlace;

    /// <param name="onShown">Called when the players sit down: there is something to see from then on.</param>
    public void Setup(GameTable table, Action onShown)
    {
        GetComponent<TableView>()!.Look = table.Look();
        GetComponent<Marshall>()!.MatchBegun += onShown;
    }
}
