namespace Harbinet.Events;

/// <summary>How the race looks, which changes while hay counts.</summary>
public sealed class RaceConfig : BaseBundleConfig
{
    /// <summary>Builds the horse, with a <see cref="HorseTemplateController"/>.</summary>
    public SceneTemplate horseTemplate = null!;

    public Sprite? headerBackground;

    /// <summary>What stands at the header's right side.</summary>
    public SceneTemplate? backgroundRightContainer;

    public Sprite? ownedFoodBackground, personalMissionPanelBackground, personalMissionMaskDecoration, timerBackground,
        ingredientSelectionButton;

    /// <summary>The shelf on which the ingredient stands.</summary>
    public SceneTemplate? shelfTemplate;

    public Sprite? playerCellBackgroundTop, playerCellBackgroundBottom;

    /// <summary>How it works, in order.</summary>
    public InfoPopupStep[] infoPopupSteps = [];

    public Color bannerColor;

    public SceneTemplate HorseTemplate => horseTemplate;
    public Sprite? HeaderBackground => headerBackground;
    public SceneTemplate? BackgroundRightContainer => backgroundRightContainer;
    public Sprite? OwnedFoodBackground => ownedFoodBackground;
    public Sprite? PersonalMissionPanelBackground => personalMissionPanelBackground;
    public Sprite? PersonalMissionMaskDecoration => personalMissionMaskDecoration;
    public Sprite? TimerBackground => timerBackground;
    public Sprite? IngredientSelectionButton => ingredientSelectionButton;
    public SceneTemplate? ShelfTemplate => shelfTemplate;
    public Sprite? PlayerCellBackgroundTop => playerCellBackgroundTop;
    public Sprite? PlayerCellBackgroundBottom => playerCellBackgroundBottom;
    public InfoPopupStep[] InfoPopupSteps => infoPopupSteps;

    /// <summary>Green for a pack that names none.</summary>
    public Color BannerColor => bannerColor.A > 0.5f ? bannerColor : new Color(0, 1, 0);

    public sealed class InfoPopupStep
    {
        public SceneTemplate? template;
        public string localizationId = "";
        public float textOffset;

        public SceneTemplate? Template => template;
    }

    public sealed record PurchasableIdAndSprite(string purchasableId, Sprite? sprite);

    /// <summary>What the horse's animator is told.</summary>
    public static class HorseTrigger
    {
        public const string Banner = "Banner", Step = "Step", Run = "Run", Win = "Win", Lost = "Lost", Idle = "Idle", Eat = "Eat";
    }

    public static class ChestRedeemTrigger
    {
        public const string Exit = "Exit", NextCard = "NextCard";
    }

    public static class ChestClubTrigger
    {
        public const string Redeem = "Redeem", Dark = "Dark", Open = "Open";
    }
}
