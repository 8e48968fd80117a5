using System.Globalization;

namespace Zivazo;

/// <summary>Shows the player's level and experience.</summary>
public sealed class UserExpPanel : Component
{
    public TextLabel levelText = null!;
    public TextLabel expText = null!;

    public void FillExp() => expText.Text = Player.Experience.ToString(CultureInfo.InvariantCulture);

    public void FillLevel() => levelText.Text = Player.Level.ToString(CultureInfo.InvariantCulture);

    static RuzuraDeze Player =>
        ServiceLocator.RuzuraDeze ?? throw new InvalidOperationException("Nobody is signed in, so there is no level to show.");
}
