namespace Harbinet.Club;

/// <summary>Puts a crest together from three lists of parts.</summary>
public sealed class CreateIconController : Component
{
    const double PreviewDelay = 0.1;

    public CrestStrip shapeAnim = null!, backgroundAnim = null!, symbolAnim = null!;
    public ClubIconFiller clubIconFiller = null!;
    public TextLabel headerPopupTitle = null!;
    public Transform dice = null!;

    CreateClubIconContext form = new();
    int currentShape, currentBackground, currentSymbol, currentLeagueId;
    bool isUpdating;

    public enum MappedAction
    {
        ShapeLeft = 0,
        ShapeRight = 1,
        BackgroundLeft = 2,
        BackgroundRight = 3,
        SymbolLeft = 4,
        SymbolRight = 5,
    }

    static ClubIconConfig Parts => ServiceLocator.ClubsIconsController.ConfigOrPackaged;

    int Stars => form.clubData?.xr_stars ?? 0;

    public void Init(CreateClubIconContext context, int leagueId)
    {
        (form, currentLeagueId) = (context, leagueId);
        currentShape = Within(context.shapeIndex, Parts.GetMaterialShapes(leagueId));
        currentBackground = Within(context.backgroundIndex, Parts.backgrounds);
        currentSymbol = Within(context.symbolIndex, Parts.symbols);
        headerPopupTitle.Text = (context.isEditing ? "edit_club_crest" : "club_crest_title").GetLocalization();
        ShowStrips(0, 0, 0);
        Preview();
    }

    /// <summary>One step at a time: a tap during the last one's motion does nothing.</summary>
    public void ScrollImages(MappedAction action)
    {
        if (isUpdating)
            return;
        var by = (int)action % 2 == 0 ? -1 : 1;
        switch (action)
        {
            case MappedAction.ShapeLeft or MappedAction.ShapeRight:
                currentShape = Round(currentShape + by, Parts.GetMaterialShapes(currentLeagueId));
                ShowStrips(by, 0, 0);
                break;
            case MappedAction.BackgroundLeft or MappedAction.BackgroundRight:
                currentBackground = Round(currentBackground + by, Parts.backgrounds);
                ShowStrips(0, by, 0);
                break;
            default:
                currentSymbol = Round(currentSymbol + by, Parts.symbols);
                ShowStrips(0, 0, by);
                break;
        }

        isUpdating = true;
        Tweens.Call(PreviewDelay, () =>
        {
            isUpdating = false;
            if (this.IsPresent())
                Preview();
        });
    }

    public void RandomGeneration()
    {
        form.shapeIndex = Random.Shared.Next(Parts.shapes.Length);
        form.backgroundIndex = Random.Shared.Next(Parts.backgrounds.Length);
        form.symbolIndex = Random.Shared.Next(Parts.symbols.Length);
        Tweens.Kill(dice);
        dice.LocalRotation = 0;
        dice.TweenRotation(-360, 0.4).OnComplete(() => dice.LocalRotation = 0);
        Init(form, currentLeagueId);
    }

    public void Save() => ServiceLocator.NavigationSystem.NavigateImmediate(CreateClubPopup.SceneName, new CreateClubIconContext
    {
        backgroundIndex = currentBackground, shapeIndex = currentShape, symbolIndex = currentSymbol, clubData = form.clubData,
        cachedDescription = form.cachedDescription, cachedTitle = form.cachedTitle, cachedPublicType = form.cachedPublicType,
        cachedMinDivision = form.cachedMinDivision, isEditing = form.isEditing,
    });

    /// <summary>Another popup may take the editor's place, and the way back builds it anew.</summary>
    protected override void OnDisable() =>
        (form.shapeIndex, form.backgroundIndex, form.symbolIndex) = (currentShape, currentBackground, currentSymbol);

    static int Within(int index, IconPart[] parts) => Math.Clamp(index, 0, Math.Max(0, parts.Length - 1));

    static int Round(int index, IconPart[] parts) => (index + parts.Length) % parts.Length;

    void ShowStrips(int shapeStep, int backgroundStep, int symbolStep)
    {
        shapeAnim.ShowCrests(Parts.GetMaterialShapes(currentLeagueId).Length, currentShape, currentBackground, currentLeagueId, shapeStep);
        backgroundAnim.Show(Parts.backgrounds, currentBackground, backgroundStep);
        symbolAnim.Show(Parts.symbols, currentSymbol, symbolStep);
    }

    void Preview() => clubIconFiller.FillClub(currentShape, currentBackground, currentSymbol, currentLeagueId, Stars);
}
