using Harbinet.FTUE;

namespace Harbinet.Home;

public enum CollectiblesNotificationType { Redeem }

public enum MinigamesNotificationType { Redeem }

/// <summary>The sticker albums, whose covers pass by on the tile.</summary>
public sealed class CollectiblesFunSection : FunSectionNotification<CollectiblesNotificationType>
{
    public CollectiblesFunSection() => (sectionData, overrideFunSectionTemplate) = (new()
    {
        titleKey = "fun_collections", subTitleKey = "fun_collections_hint", sectionSprite = Sprites.Get("icons/sticker"),
        priority = FunSectionPriority.Collectibles,
    }, CollectiblesSectionTemplateController.Build());

    public override bool IsLoaded => ServiceLocator.CollectiblesDataGetter.HasData;
    public override bool IsActive => ServiceLocator.MainConfig.abTestConfig.isCollectiblesActive;

    public override void OnSectionPressed()
    {
        if (IsActive)
            ServiceLocator.NavigationSystem.EnqueueNavigation(CollectablesPanelUIController.SceneName);
    }

    // The albums open in the middle of the game.
    protected override void OnStart()
    {
        base.OnStart();
        ServiceLocator.CollectiblesDataGetter.DataReceivedEvent += OnSectionStateChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ServiceLocator.CollectiblesDataGetter.DataReceivedEvent -= OnSectionStateChanged;
    }
}

/// <summary>Counts the kinds of mini-game that the player can play, not the plays. Its tile has a button for each.</summary>
public sealed class MinigamesFunSection : FunSectionNotification<MinigamesNotificationType>
{
    public MinigamesFunSection() => overrideFunSectionTemplate = MinigamesSectionTemplateController.Build();

    public override bool IsLoaded => true;
    public override bool IsActive => true;

    public override int GetNotificationCount() =>
        IsAhead(FirstStepIds.ShowMetagame)
            ? 0
            : Math.Sign(ScratchTicketHelper.Instance.GetOwnedVG()) + Math.Sign(BlackOrRedHelper.Instance.OwnedInitialMatches);

    public override void OnSectionPressed() { }

    public override void Reload() => OnSectionStateChanged();

    // The visit that unlocks the games happens while their tiles show.
    protected override void OnStart()
    {
        base.OnStart();
        ServiceLocator.ftueManager?.tutorialElementChanged += OnSectionStateChanged;
        ScratchTicketHelper.Instance.onTicketCountChanged += OnSectionStateChanged;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ServiceLocator.ftueManager?.tutorialElementChanged -= OnSectionStateChanged;
        ScratchTicketHelper.Instance.onTicketCountChanged -= OnSectionStateChanged;
    }
}
