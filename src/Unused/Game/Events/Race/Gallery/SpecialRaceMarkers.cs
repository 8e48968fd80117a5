using System.Globalization;

namespace Harbinet.Events;

/// <summary>Tells a screen, whenever it shows, whether the race is a special one.</summary>
public sealed class SpecialRaceEvents : Component
{
    public SceneEvent isSpecialRaceActive = new(), isSpecialRaceOver = new();

    protected override void OnEnable() =>
        (ServiceLocator.RaceManager.IsRaceSpecialEvent ? isSpecialRaceActive : isSpecialRaceOver).Invoke();
}

/// <summary>How long a club wears what it won in a special race.</summary>
public sealed class PopupSpecialRaceDate : Component
{
    public TextLabel text = null!;

    protected override void OnStart()
    {
        text.Text = "special_race_popup_desc3".GetLocalization();
        if (ServiceLocator.RaceManager.AllVanityItems is [var first, ..])
            text.Text += " " + first.Expires.ToString("dd/MM/yyyy", CultureInfo.CurrentCulture);
    }
}
