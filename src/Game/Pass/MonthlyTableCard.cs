using Harbinet.Home;
using Harbinet.Restaurant;
using R3;

namespace Zivazo;

/// <summary>The card of a table that costs the pass's stars. While the pass is closed it says so.</summary>
public sealed class MonthlyTableVisualHandler : ChooseTableButtonVisualHandler
{
    const float EntryShare = 1.7f;

    public FeatureBlocker? featureBlocker;

    public override void Setup(GameTable table)
    {
        featureBlocker ??= SceneObject.AddComponent<FeatureBlocker>(static it => it.featureId = "monthlyPass");
        // Two currencies need more room.
        betText.GetComponentInParent<LayoutElement>(includeInactive: true)!.FlexibleWidth = EntryShare;
        base.Setup(table);
    }

    public override void EvaluateState()
    {
        if (featureBlocker is not { IsFeatureEnabled: false } blocker)
        {
            base.EvaluateState();
            return;
        }

        blockedDescriptionText.Text = blocker.LockedMessageKey.GetLocalization();
        SetLocked();
    }
}

public sealed class MonthlyTableButtonController : ChooseTableButtonController
{
    /// <summary>These tables bring one ingredient alone, the one for the horses.</summary>
    public override void ShowIngredients() => ServiceLocator.NavigationSystem.EnqueueNavigation(RaceIngredientScene.SceneName, null);

    public override void OnButtonClicked()
    {
        if (GetComponent<FeatureBlocker>() is { IsFeatureEnabled: false } blocker)
            blocker.ShowToast();
        else
            base.OnButtonClicked();
    }
}

/// <summary>On such a card: today's ingredient for the horse race, and how much of it a victory brings.</summary>
sealed class RaceIngredientReward : Component
{
    const float Width = 96;

    Image picture = null!;
    TextLabel amount = null!;
    IDisposable? subscription;

    public static Element Build() => Driven<RaceIngredientReward>(static it => Area(
        Icon("icons/ingredients", 76).At(new Vector2(0.5f), 0, 12).Out<Image>(image => it.picture = image),
        Pill("dark", WhiteText("", Theme.LabelText).Fill(-16, 0, -16, 0).Out<TextLabel>(label => it.amount = label)).Bottom(34, -4)))
        .Named("race ingredient").Layout(Width, 96);

    protected override void OnEnable() =>
        subscription = ServiceLocator.FeatureBlockModel.ObserveFeatureEnabled("horseRace").Subscribe(Show);

    protected override void OnDisable() => subscription?.Dispose();

    void Show(bool hasRace)
    {
        var (ingredient, range) =
            (ServiceLocator.MonthlyPassDataGetter.RaceDailyIngredientId, ServiceLocator.MonthlyPassDataGetter.HorseRaceDonationRange);
        var isShown = hasRace && ingredient.Length > 0;
        Transform.LocalScale = new Vector3(isShown ? 1 : 0);
        SceneObject.Adjust(it => it.Layout(width: isShown ? Width : 0));
        if (!isShown)
            return;
        IngredientIcon.Show(picture, ingredient);
        amount.Text = $"{range.Min} - {range.Max}";
    }
}
