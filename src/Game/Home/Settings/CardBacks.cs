namespace Harbinet.Home;

/// <summary>The backs that a player can choose between.</summary>
public static class CardBacks
{
    public static IReadOnlyList<(string Id, string Picture)> All { get; } =
        [(SettingsController.DefaultDeckBack, "cards/back"), ("deckruby", "cards/back-ruby"), ("deckemerald", "cards/back-emerald")];

    /// <summary>The picture of the chosen back; the first one for an id that we don't have.</summary>
    public static string Chosen
    {
        get
        {
            var chosen = SettingsController.DeckBack;
            return All.FirstOrDefault(back => back.Id == chosen, All[0]).Picture;
        }
    }
}
