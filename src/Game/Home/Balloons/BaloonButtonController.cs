using Harbinet.Social;

namespace BalloonSystem;

/// <summary>One button of the menu that opens beside a player in a list.</summary>
public sealed class BaloonButtonController : Component
{
    public TextLabel buttonText = null!;

    Action? action;

    public void Configure(BaloonButtonAction arg)
    {
        var button = GetComponent<Button>()!;
        button.Interactable = arg.interactable;
        // The click keeps its sound.
        button.OnClick.RemoveListener(action);
        action = arg.buttonAction;
        button.OnClick.AddListener(action);
        buttonText.Text = arg.locKey.GetLocalization();
    }
}
