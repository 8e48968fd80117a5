using System.Collections;
using System.Globalization;
using static Harbinet.MiniGames.SwitchAstrologicalSignsEvent;
using static Harbinet.MiniGames.TicketSectionClickedEvent;

namespace Harbinet.MiniGames;

/// <summary>Which symbols lie on the three tickets of a section. They are kept on this device, and mean nothing for the prize.</summary>
public static class TicketSignCalculator
{
    const string Key = "ticketSymbol_";

    /// <summary>The symbols that were loaded or picked last.</summary>
    public static int[] previous = [0, 1, 2];

    public static int[] LoadSymbols(TicketAstrologicalSignSwitch.TicketGraphic section, int count)
    {
        var stored = Preferences.GetString(Key + section.ID, "");
        if (string.IsNullOrEmpty(stored))
            return PickNewSymbols(section, count);
        int[] known =
            [.. stored.Split(',').Select(static part => int.TryParse(part, CultureInfo.InvariantCulture, out var index) ? index : -1)];
        return known.Length == 3 && Array.TrueForAll(known, index => index >= 0 && index < count)
            ? previous = known
            : PickNewSymbols(section, count);
    }

    public static int[] PickNewSymbols(TicketAstrologicalSignSwitch.TicketGraphic section, int count)
    {
        var first = GetRandom(count);
        var second = GetRandom(count, first);
        previous = [first, second, GetRandom(count, first, second)];
        Preferences.SetString(Key + section.ID, string.Join(',', previous));
        return previous;
    }

    public static int GetRandom(int maximum, params int[] excluded)
    {
        int drawn;
        do
            drawn = Chance.Shared.Next(maximum);
        while (excluded.Contains(drawn));
        return drawn;
    }
}

/// <summary>Shows the symbols of the open section, in its colour.</summary>
public sealed class TicketAstrologicalSignSwitch : Component
{
    /// <summary>In the order of their names in <see cref="TicketInternalPrizeController.signsArray"/>.</summary>
    public static readonly string[] symbols =
        ["aquarius", "aries", "libra", "cancer", "capricorn", "gemini", "leo", "pisces", "sagittarius", "scorpio", "taurus", "virgo"];

    static readonly TicketGraphic[] signSectionColors =
    [
        new(TicketSection.Normal, Color.Hex("2F8A3C")), new(TicketSection.Premium, Color.Hex("214BA6")),
        new(TicketSection.Super, Color.Hex("B01E3A")),
    ];

    public TicketView[] tickets = [];
    Routine? change;

    static TicketGraphic Current => signSectionColors[ServiceLocator.TicketSectionClicked.CurrentInt];

    public void LoadSymbolsForCurrentSection(TicketSection section, SectionChangeType changeType, SameSelectionMode mode)
    {
        var graphic = signSectionColors[(int)section];
        SetAstrologicalSigns(TicketSignCalculator.LoadSymbols(graphic, symbols.Length), graphic);
    }

    public void SetNewSymbols(LoadType type, TransitionMode mode)
    {
        var graphic = Current;
        var indexes = type == LoadType.New
            ? TicketSignCalculator.PickNewSymbols(graphic, symbols.Length)
            : TicketSignCalculator.LoadSymbols(graphic, symbols.Length);
        if (mode == TransitionMode.Immediate)
            SetAstrologicalSigns(indexes, graphic);
        else
            change = StartRoutine(Change(indexes, graphic));
    }

    public void SetAstrologicalSigns(int[] indexes, TicketGraphic graphic)
    {
        change?.Stop();
        change = null;
        foreach (var (ticket, index) in tickets.Zip(indexes))
        {
            Tweens.Kill(ticket.symbol);
            Tweens.Kill(ticket.symbol.Transform);
            (ticket.symbol.Sprite, ticket.symbol.Color) = (Sprites.Get("tickets/sign-" + symbols[index]), graphic.Color);
            ticket.symbol.Transform.LocalScale = Vector3.One;
            ticket.symbol.RectTransform.AnchoredPosition = Vector2.Zero;
            ticket.symbol.Transform.LocalRotation = 0;
        }
    }

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.TicketSectionClicked, LoadSymbolsForCurrentSection);
        ListenWhileEnabled(ServiceLocator.SwitchAstrologicalSigns, SetNewSymbols);
    }

    IEnumerator Change(int[] indexes, TicketGraphic graphic)
    {
        const float Half = TicketConfigs.AtrologicalSignChange / 2;
        foreach (var ticket in tickets)
            ticket.symbol.TweenFade(0, Half);
        yield return new WaitForSeconds(Half);
        SetAstrologicalSigns(indexes, graphic);
        foreach (var symbol in tickets.Select(static ticket => ticket.symbol))
        {
            symbol.Transform.LocalScale = new Vector3(2, 2, 1);
            symbol.Transform.TweenScale(1, Half);
            symbol.Transform.TweenShakePosition(new Vector3(14, 14, 0), Half);
            symbol.Transform.TweenShakeRotation(new Vector3(0, 0, 90), Half);
            symbol.Color = Color.Black.WithAlpha(0);
            symbol.TweenColor(graphic.Color, Half);
        }
    }

    /// <summary>How a section tints its symbols.</summary>
    public readonly record struct TicketGraphic(TicketSection Section, Color Color)
    {
        public string ID => Section.ToString();
    }
}
