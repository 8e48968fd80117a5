using Harbinet.Restaurant;

namespace Zivazo;

[Scene(IngredientsByDivisionSceneController.SceneName)]
sealed class IngredientsByDivisionScene : PopupScene<IngredientsByDivisionSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(860);

    protected override Element Content(IngredientsByDivisionSceneController popup) =>
        PopupPanel("ingredients_title".GetLocalization(), popup.Close, false,
            Area().Size(170, 170).At(new Vector2(0, 1), 140, -180).Do(built => popup.shieldSocket = built.Transform),
            Text("", 34, Theme.Muted, align: TextAlignment.MiddleLeft, wrap: true)
                .Fill(250, 600, 60, 110).Out<TextLabel>(built => popup.title = built),
            Column(Theme.ButtonGap,
                Shelf("ui/well", built => popup.gridLayout = built).Layout(flexibleHeight: 2),
                Text("ingredients_new".GetLocalization(), 32, weight: FontWeight.ExtraBold)
                    .Layout(height: 44).Do(built => popup.newIngredientsText = built),
                Shelf("ui/well-chosen", built => popup.newIngredients = built).Layout(flexibleHeight: 1))
                    .Fill(Theme.PanelPadding, 56, Theme.PanelPadding, 280));

    static Element Shelf(string ground, Action<Transform> take) =>
        Area(Picture(ground).Fill(), Area().Inset(16).Do(built => take(built.Transform))
            .With<GridLayoutGroup>(static grid =>
                (grid.CellSize, grid.Spacing, grid.ChildAlignment) = (new Vector2(110), new Vector2(20), ChildAlignment.MiddleCenter)));
}

/// <summary>Tells which ingredients a table yields, those that are new at it apart.</summary>
public sealed class IngredientsByDivisionSceneController : PopupSceneController
{
    public const string SceneName = "IngredientsByDivisionPopup";

    const string obtainKey = "choose_table_can_extract";

    public TextLabel title = null!;
    public SceneObject newIngredientsText = null!;
    public Transform shieldSocket = null!, gridLayout = null!, newIngredients = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not GameTableCombinationDataContext { Table: { } table })
        {
            Close();
            return;
        }

        var palace = ServiceLocator.FoodPalaceManager;
        var news = palace.NewTableIngredients(table.ShortCode);
        shieldSocket.Clear();
        shieldSocket.Build(TableHeader.Of(table));
        title.Text = obtainKey.GetLocalization(palace.MaxIngredientDrop(table.ShortCode));
        Fill(gridLayout, palace.AllTableIngredients(table.ShortCode).Except(news));
        Fill(newIngredients, news.Distinct());
        newIngredientsText.SetActive(news.Count > 0);
        newIngredients.Parent!.SceneObject.SetActive(news.Count > 0);
    }

    static void Fill(Transform shelf, IEnumerable<string> ingredients)
    {
        shelf.Clear();
        shelf.Build([.. ingredients.Select(static id => IngredientIcon.Of(id, 110))]);
    }
}
