using Harbinet.Engine;
using Harbinet.Social;
using Zivazo;

namespace BalloonSystem;

/// <summary>One button of the menu that opens beside a player in a list.</summary>
public sealed class BaloonButtonController : Component
{
    public TextLabel buttonText = null!;

    public void Configure(BaloonButtonAction arg)
    {
        var button = GetComponent<Button>()!;
        button.Interactable = arg.interactable;
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(arg.buttonAction);
        buttonText.Text = arg.locKey.GetLocalization();
    }
}
