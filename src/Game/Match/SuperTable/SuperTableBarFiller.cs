namespace Zivazo;

/// <summary>A row of sockets that leads to the super table's chest. Each step sends a gem flying into the next one.</summary>
public sealed class SuperTableBarFiller : WindowFollower
{
    const double fillDuration = 0.4, runningDuration = 1;
    const int fullrotationAmount = 2;
    const float GemSize = 64;

    readonly List<Image> gems = [];
    BarFillerV2 linkFiller = null!;
    Transform runningGem = null!;
    Tween? flight;
    int filledGems;

    public SuperTableGemSocketFiller ChestFiller { get; private set; } = null!;

    /// <summary>Fills its parent, with the row along the lower edge.</summary>
    public static Element Build(int count) => Area().Named("gem-bar").With<SuperTableBarFiller>(it => it.Transform.Build(
        SuperTableGemSocketFiller.Build(count).In(new(0.5f, 0.5f, 0, 56, 1.1f), new(0.5f, 0.5f, 0, -12, 1.1f))
            .Out<SuperTableGemSocketFiller>(built => it.ChestFiller = built),
        ProgressBar(0, count - 1, "sun", onDark: true).Size(330, 26).At(new Vector2(0.5f, 0), 0, 68)
            .Out<BarFillerV2>(built => it.linkFiller = built).Containing([.. Enumerable.Range(0, count).Select(i =>
                Icon("icons/gem-socket", GemSize).At(new Vector2(i / Math.Max(1f, count - 1), 0.5f)).Out<Image>(it.gems.Add))]),
        Icon("icons/gem", GemSize).Hidden().Do(built => it.runningGem = built.Transform)));

    public void Initialize(int filledGems)
    {
        this.filledGems = Math.Min(filledGems, gems.Count);
        ChestFiller.Initialize(filledGems);
        for (var i = 0; i < gems.Count; i++)
            gems[i].Sprite = Sprites.Get(i < filledGems ? "icons/gem" : "icons/gem-socket");
        linkFiller.UpdateGraphic(Math.Max(0, this.filledGems - 1), gems.Count - 1);
    }

    public void ResetBar() => Initialize(0);

    /// <summary>A full bar has no room for another gem, and calls back at once.</summary>
    public void FillNextGem(Action? callback)
    {
        flight?.Complete();
        if (filledGems == gems.Count)
        {
            callback?.Invoke();
            return;
        }

        runningGem.SceneObject.SetActive(true);
        (runningGem.LocalPosition, runningGem.LocalScale, runningGem.LocalRotation) = (Vector3.Zero, Vector3.Zero, 0);
        flight = new Sequence().Append(runningGem.TweenScale(4, 0.5))
            .Append(runningGem.TweenMove(gems[filledGems].Transform.Position, runningDuration).SetEase(Ease.InBack))
            .Join(runningGem.TweenRotation(fullrotationAmount * 360, runningDuration))
            .Join(runningGem.TweenScale(1, runningDuration))
            .SetTarget(this).OnComplete(() => Land(callback));
    }

    /// <summary>A gem on its way would miss a socket that has moved.</summary>
    public override void FindPlace() => flight?.Complete();

    void Land(Action? callback)
    {
        flight = null;
        runningGem.SceneObject.SetActive(false);
        gems[filledGems].Sprite = Sprites.Get("icons/gem");
        Tweens.To(() => linkFiller.CurrentValue, value => linkFiller.UpdateGraphic(value, gems.Count - 1), filledGems, fillDuration)
            .SetTarget(this);
        ChestFiller.FillNextGem();
        filledGems++;
        callback?.Invoke();
    }
}
