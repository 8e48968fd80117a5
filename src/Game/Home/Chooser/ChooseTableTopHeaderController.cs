namespace Harbinet.Home;

/// <summary>The chooser's title. It steps back while the list moves, and turns over between ordinary and expert tables.</summary>
public sealed class ChooseTableTopHeaderController : Component
{
    public StepSequencePlayer defaultController = null!;
    public StepSequencePlayer expertController = null!;
    public StepSequencePlayer swapController = null!;
    public StepSequencePlayer swapBackController = null!;
    public StepSequencePlayer scrollController = null!;

    /// <summary>Hides both titles until the first card rests in the centre.</summary>
    public StepSequencePlayer disableController = null!;

    /// <summary>The ways to the monthly pass and the safe, where the configuration asks for them. The title then stays as it is.</summary>
    public SceneObject? mpShortCut, safeShortCut;

    ChooseTableButtonController? centered;
    GameTable? _lastNonExpertTable;
    Sequence? fade;
    bool hasShortCuts;

    public void InitScene(ChooseTableButtonController card) => Play(IsExpert(card) ? expertController : defaultController);

    public void HandleTableTransition(ChooseTableButtonController oldCard, ChooseTableButtonController newCard)
    {
        Log.Info($"[TOPHEADER] \n oldtable {oldCard.Table.ShortCode} \n newtable {newCard.Table.ShortCode}");
        Play((IsExpert(oldCard), IsExpert(newCard)) switch
        {
            (true, true) => expertController,
            (true, false) => swapBackController,
            (false, true) => swapController,
            _ => defaultController,
        });
    }

    /// <summary>A turn that is under way goes on beside it.</summary>
    public void OnScrollStarted()
    {
        if (!hasShortCuts)
            scrollController.Play();
    }

    public void HandleMaterialFade(ChooseTableButtonController card)
    {
        fade?.Kill();
        var mode = IsExpert(card) ? ExpertTablesDataModel.SecondaryTextureMode
            : card.Table == _lastNonExpertTable ? ExpertTablesDataModel.FadeMode
            : ExpertTablesDataModel.MainTextureMode;
        fade = ServiceLocator.ExpertTablesDataModel.FadeMaterials(mode);
        fade.Play();
    }

    protected override void OnStart()
    {
        if (!hasShortCuts && centered is null)
            disableController.Play();
    }

    protected override void OnEnable()
    {
        var wanted = ServiceLocator.MainConfig.chooseTableCustomizationConfig;
        mpShortCut.SetActiveIfNot(wanted.enableMPShortCut);
        safeShortCut.SetActiveIfNot(wanted.enableSafeShortCut);
        hasShortCuts = wanted.enableMPShortCut || wanted.enableSafeShortCut;
        _lastNonExpertTable = ServiceLocator.GameTableCollection.OnOffer(SettingsController.Mode)
            .LastOrDefault(static table => !table.HasTypeFeature(TableTypeFeature.Expert));
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableCenteredEvent, OnCentered);
        ListenWhileEnabled(ServiceLocator.ChooserEvents.ChooseTableBeginDragEvent, OnScrollStarted);
    }

    protected override void OnDisable() => fade?.Kill();

    void OnCentered(SceneObject page)
    {
        if (page.GetComponent<ChooseTableButtonController>() is not { } card)
            return;
        var before = centered;
        centered = card;
        if (card != before)
            HandleMaterialFade(card);
        if (hasShortCuts)
            return;
        // A list that springs back to the same card must bring the title back too.
        if (before is null || before == card)
            InitScene(card);
        else
            HandleTableTransition(before, card);
    }

    void Play(StepSequencePlayer sequence)
    {
        foreach (var other in (StepSequencePlayer[])
            [defaultController, expertController, swapController, swapBackController, scrollController, disableController])
            other.Stop();
        sequence.Play();
    }

    static bool IsExpert(ChooseTableButtonController card) => card.Table.HasTypeFeature(TableTypeFeature.Expert);
}
