namespace Harbinet.Emoji;

/// <summary>Shows the emoji that is being placed, large, with what to do next.</summary>
public sealed class EmojiMidPanel : Component, IPointerClickHandler
{
    public EmojiUI largeCell = null!;

    Action? tapped;

    public void Init(Action tapCallback) => tapped = tapCallback;

    public void ActivatePanel(EmojiUI cell)
    {
        SceneObject.SetActive(true);
        largeCell.Fill(cell);
        largeCell.ChangeEmojiStatus(EmojiStatus.ACTIVE, punch: true);
    }

    public void ClosePanel() => SceneObject.SetActive(false);

    public void OnPointerClick(PointerEvent e) => tapped?.Invoke();
}

/// <summary>Lies behind a collection: a tap on nothing in particular gives up what was begun.</summary>
public sealed class ResetEmojiPanel : Component, IPointerClickHandler
{
    public EmojiPanelController panel = null!;

    public void OnPointerClick(PointerEvent e) => panel.EmojiDeselected();
}
