namespace Harbinet.Account;

/// <summary>Says what the system is about to ask. Any of its parts may be missing.</summary>
public sealed class ATTExplainPopup : Component
{
    public SceneObject popup = null!;

    /// <summary>Lies over the popup while the system asks.</summary>
    public SceneObject overlay = null!;

    public TextLabel? textDescription1a, textDescription1b, textDescription2, textPromptTrack, textPrompDontTrack, textAccept, textLater;
    public Button? buttonOk, buttonLater;

    /// <param name="onClose">Gets whether the player goes on to the system's question.</param>
    public void Show(ATTTranslation? translation, Action<bool> onClose)
    {
        if (translation is not null)
            foreach (var (label, text) in ((TextLabel?, string)[])
                [
                    (textDescription1a, translation.description1a), (textDescription1b, translation.description1b),
                    (textDescription2, translation.description2),
                    (textPromptTrack, translation.promptTrack), (textPrompDontTrack, translation.promptDontTrack),
                    (textAccept, translation.accept), (textLater, translation.later),
                ])
                if (label is not null)
                    label.Text = text;
        Wire(buttonOk, true);
        Wire(buttonLater, false);
        popup.SetActive(true);

        void Wire(Button? button, bool proceeds)
        {
            button?.OnClick.RemoveAllListeners();
            button?.OnClick.AddListener(() =>
            {
                overlay.SetActive(true);
                onClose(proceeds);
            });
        }
    }

    public void Hide()
    {
        popup.SetActive(false);
        overlay.SetActive(false);
    }

    protected override void OnWakeUp() => Hide();
}
