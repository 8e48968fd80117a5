namespace Harbinet.Home;

public enum TournamentNotificationType { Redeem, Playing, New }

/// <summary>The tournaments have a screen of their own, so their section never shows.</summary>
public sealed class TournamentFunSection : FunSectionNotification<TournamentNotificationType>
{
    public override bool IsLoaded => ServiceLocator.MultiTournamentManager.Initialized;
    public override bool IsActive => false;

    public override void OnSectionPressed() { }
}
