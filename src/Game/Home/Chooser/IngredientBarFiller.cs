using Harbinet.Restaurant;

namespace Zivazo;

/// <summary>Shows below the centred table a few of the ingredients that it yields, new ones first. A tap tells all of them.</summary>
public sealed class IngredientBarFiller : Component
{
    const string baseKey = "ingredients_title", newKey = "ingredients_new";
    const int maxIngredientShowed = 3;
    const double FadeTime = 0.25;

    CanvasGroup canvasGroup = null!;
    TextLabel barTitle = null!;
    Transform row = null!;
    GameTable? table;

    static bool IsPalaceOpen =>
        ServiceLocator.FoodPalaceManager.GetFloorCount() > 0 && ServiceLocator.FeatureBlockModel.IsFeatureEnabled("foodPalace");

    public static Element Build() => Area().Size(470, 76).Named("ingredient-bar").With<IngredientBarFiller>(static it =>
    {
        it.canvasGroup = it.SceneObject.AddComponent<CanvasGroup>(static group => (group.Alpha, group.BlocksRaycasts) = (0, false));
        it.Transform.Build(DarkPlate(
            Text("", Theme.LabelText, Theme.Mist, FontWeight.ExtraBold, wrap: true)
                .Fill(24, 2, 252, 2).Out<TextLabel>(built => it.barTitle = built),
            Row(Theme.ButtonGap).Fill(224, 2, 16, 2).Do(built => it.row = built.Transform)).Pressable(it.OpenIngredientPopup));
    });

    public void SnapStart(GameTable table)
    {
        var palace = ServiceLocator.FoodPalaceManager;
        var isFirst = table.DivisionMaterial == DivisionMaterial.Wood;
        var all = palace.AllTableIngredients(table.ShortCode).ToArray();
        if (isFirst)
            Chance.Shared.Shuffle(all);
        var news = isFirst ? [] : palace.NewTableIngredients(table.ShortCode);
        this.table = table;
        Show(news.Count > 0 ? newKey : baseKey, [.. (news.Count > 0 ? news : all).TakeLast(maxIngredientShowed)]);
    }

    public void Show(string titleKey, string[] ingredients)
    {
        barTitle.Text = titleKey.GetLocalization();
        row.Clear();
        row.Build([.. ingredients.Select(static id => IngredientIcon.Of(id, 58))]);
        Fade(isShown: ingredients.Length > 0);
    }

    public void SnapEnd() => Fade(isShown: false);

    public void OpenIngredientPopup() => ServiceLocator.NavigationSystem.NavigateImmediate(
        IngredientsByDivisionSceneController.SceneName, new GameTableCombinationDataContext { Table = table });

    protected override void OnEnable()
    {
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableCenteredEvent, OnCentered);
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableBeginDragEvent, SnapEnd);
    }

    void OnCentered(SceneObject card)
    {
        if (IsPalaceOpen && card.GetComponent<ChooseTableButtonController>()?.CurrentTable is { } centred)
            SnapStart(centred);
    }

    void Fade(bool isShown)
    {
        Tweens.Kill(canvasGroup);
        canvasGroup.BlocksRaycasts = isShown;
        canvasGroup.TweenFade(isShown ? 1 : 0, FadeTime);
    }
}
