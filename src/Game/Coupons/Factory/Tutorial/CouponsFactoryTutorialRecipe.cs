using Harbinet.Events;
using Harbinet.Restaurant;

namespace Harbinet.ConversionSystem
{
    /// <summary>A press that only the game knows.</summary>
    public sealed class ConversionSystemTutorialRecipe : ConversionSystemRecipe
    {
        RecipeState _state;

        public override RecipeState State => _state;

        public void SetState(RecipeState state) => _state = state;

        public void SetEndDate(int seconds) => endTime = global::Zivazo.ServiceLocator.NowProvider.UtcNow.AddSeconds(seconds).ToString("O");
    }
}

namespace Zivazo
{
    /// <summary>
    /// The card with which a player tries the factory for the first time. Its items are there, and no server hears of it.
    /// </summary>
    public sealed class CouponsFactoryTutorialRecipe : BastilleRecipeContainer
    {
        const float ItemDelay = 0.15f;

        public ConversionRecipeConfig tutorialRecipe = new();

        protected override ConversionRecipeConfig? Config => tutorialRecipe;

        protected override ConversionSystemRecipe? Slot => RunningRecipe;

        public override bool CanStartRecipe() => true;

        public override void InstantiateItems()
        {
            ClearItems();
            foreach (var (index, cost) in tutorialRecipe.Cost.Index())
                AddItem<BastilleIngredientTutorialTemplate>(index, cost, index * ItemDelay).SetMaxQuantity(cost.amount);
        }

        public override void OnProductionEnded() => EndProduction();
    }

    /// <summary>An item of which there is always enough.</summary>
    public sealed class BastilleIngredientTutorialTemplate : BastilleIngredientTemplate
    {
        public void SetMaxQuantity(long quantity)
        {
            ShowQuantity(quantity, quantity);
            checkMark.SetActive(true);
            greenOutline.SetActive(true);
            quantityText.Color = Theme.Gain;
        }

        protected override void OnInventoryUpdated(InventoryService.InventoryUpdate update) { }
    }
}
