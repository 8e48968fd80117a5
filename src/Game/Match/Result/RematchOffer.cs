using Harbinet.Home;
using Harbinet.Zivazo.InsufficientFunds;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>Which ways on the end of a match offers.</summary>
public sealed class RematchOffer
{
    readonly EndMatchPanelArgs args;

    public RematchOffer(EndMatchPanelArgs args)
    {
        this.args = args;
        var timeouts = ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(args.table?.GameMode ?? SettingsController.Mode);
        var isAllowed = args.table is { } table
            ? timeouts is { ContinueEnabled: true } && !table.HasGameFeature(TableGameFeature.DisableRematch)
            : !args.hideNewGame;
        var mayRepeat = isAllowed && args.matchType == MatchType.NORMAL;
        IsOffered = mayRepeat && !HasFullChest(args.table);
        HasStakes = IsOffered && !args.fireStateChange && args.table is not null
            && MultiplierFeatureBlocker.IsMultiplierEnabled(args.table);
        HasCountdown = IsOffered && !args.fireStateChange && timeouts is { AutoRematchEnabled: true };
        Back = mayRepeat && !IsOffered ? GoToChest : isAllowed ? args.backAction : args.continueAction ?? args.backAction;
    }

    public EndMatchPanelArgs Args => args;
    public bool IsOffered { get; }

    /// <summary>The player chooses among the table's three stakes.</summary>
    public bool HasStakes { get; }

    public bool HasCountdown { get; }
    public Action? Back { get; }

    /// <summary>The text of the only button, where there is no rematch.</summary>
    public string BackKey => args.matchType switch
    {
        MatchType.TOURNAMENT => "backToTournament",
        MatchType.CLUB_WAR => ServiceLocator.TowerClubWarDataGetter.IsShadowWarEnabled ? "backToShadowWar" : "backToClubWar",
        MatchType.SUPERV2 => "backToSuperTable",
        MatchType.CLUB_CHALLENGE => "club_challenge_end_match_button",
        MatchType.COUPON_FACTORY or MatchType.ADVENTURE or MatchType.DUEL => "xmas20_back_to_event_panel",
        _ => "continue",
    };

    /// <summary>Whoever has sat at the table with others may want to play on with them.</summary>
    void GoToChest()
    {
        if (GameLoop.Instance.OrNull() is { IsLive: true })
            ServiceLocator.UserManager?.BeginChestBreak().Forget();
        args.backAction?.Invoke();
    }

    /// <summary>The chest waits in the chooser. The table is looked up anew: a time table knows only the matches before this one.</summary>
    static bool HasFullChest(GameTable? table) =>
        table is not null && (ServiceLocator.GameTableCollection.Get(table.ShortCode) ?? table).HasRedeemableChest();

    public bool CanAfford(MultiplierType stake) =>
        args.table is { } table ? FundsController.CheckEnough(table, table.TableMultipliers[(int)stake]) : args.canAffordRematch;
}
