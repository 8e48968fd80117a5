namespace Harbinet.Home;

/// <summary>The chooser with the game's own cards.</summary>
public sealed class ChooseTablePanelSceneController : ChooseTablePanelSceneControllerBase
{
    protected override void GetTableTemplate()
    {
        ChooseTableButtonTemplate = TableCard.Plain();
        ChooseTableExpertButtonTemplate = TableCard.Expert();
        MonthlyPassButtonTemplate = TableCard.Monthly();
        MonthlyPassExpertButtonTemplate = TableCard.MonthlyExpert();
    }
}

/// <summary>
/// The chooser whose cards come from the tables' content pack. It keeps an unopened chest in sight, and shows what it leads to.
/// </summary>
public sealed class ChooseTableBundlePanelSceneController : ChooseTablePanelSceneControllerBase
{
    public ChestTableBalloonController chestBalloonController = null!;

    public override void SetupTables(bool firstTime)
    {
        base.SetupTables(firstTime);
        if (firstTime)
            chestBalloonController.Fill(GoToNextTable);
    }

    public override int FindTableIndexToCenter()
    {
        var index = base.FindTableIndexToCenter();
        if (index <= 0)
            return index;
        var (table, before) = (_chooseTableButtons[index].Table, _chooseTableButtons[index - 1].Table);
        var followsMaterial = table.HasTypeFeature(TableTypeFeature.Material) && before.HasTypeFeature(TableTypeFeature.Material);
        return followsMaterial && before.Chest is not { IsRedeemed: true } ? index - 1 : index;
    }

    public void GoToNextTable() => SnapTo(scroll.CurrentPage() + 1);

    protected override void GetTableTemplate()
    {
        var pack = ServiceLocator.TableAssetBundle;
        (ChooseTableButtonTemplate, ChooseTableExpertButtonTemplate) = (pack.defaultButton.Build, pack.defaultExpertButton.Build);
        (MonthlyPassButtonTemplate, MonthlyPassExpertButtonTemplate) = (pack.monthlyButton.Build, pack.monthlyExpertButton.Build);
    }
}
