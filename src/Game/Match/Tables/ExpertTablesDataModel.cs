using R3;

namespace Zivazo;

/// <summary>Turns the look of the screens from plain to expert and back. An <see cref="ExpertVeil"/> shows how far that has come.</summary>
public sealed class ExpertTablesDataModel
{
    public const int MainTextureMode = 0;
    public const int SecondaryTextureMode = 1;
    public const int FadeMode = 2;

    const string CombineMode = "_CombineMode", Start = "_Start", End = "_End";
    const double FadeTime = 0.5;

    /// <summary>A hint of the expert look, on the last ordinary table.</summary>
    public Vector2 fadeValue = new(1, 0.5f);

    public readonly List<Material> materialsToFade = [new("ExpertLook")];

    public ExpertTablesDataModel() => materialsToFade.ForEach(material => Set(material, Vector2.One));

    /// <summary>From 0 for the plain look to 1 for the expert one.</summary>
    public float ExpertShare => 1 - (materialsToFade[0].GetFloat(Start) + materialsToFade[0].GetFloat(End)) / 2;

    public static bool IsFeatureEnabled =>
        ServiceLocator.GameTableCollection.GetVisible().Exists(table => table.HasTypeFeature(TableTypeFeature.Expert));

    public static Observable<string> ObservableActiveSceneChanged => Observable.Create<string>(static observer =>
    {
        var navigation = ServiceLocator.NavigationSystem;
        navigation.OnActiveSceneChanged += Tell;
        return Disposable.Create(() => navigation.OnActiveSceneChanged -= Tell);

        void Tell(string _, string sceneName) => observer.OnNext(sceneName);
    });

    /// <summary>Silent where the catalogue shows no expert table.</summary>
    public static Observable<string> ObserveSceneLoad(string current) =>
        IsFeatureEnabled ? ObservableActiveSceneChanged.Prepend(current) : Observable.Empty<string>();

    /// <summary>The caller plays it.</summary>
    public Sequence FadeMaterials(int mode)
    {
        Tweens.Kill(this);
        var target = mode switch { MainTextureMode => Vector2.One, SecondaryTextureMode => Vector2.Zero, _ => fadeValue };
        var fade = new Sequence();
        foreach (var material in materialsToFade)
            fade.Insert(0, Tweens.To(
                () => new Vector2(material.GetFloat(Start), material.GetFloat(End)), value => Set(material, value), target, FadeTime)
                .SetEase(Ease.OutQuad)
                .OnStart(() => material.SetFloat(CombineMode, FadeMode))
                .OnComplete(() => material.SetFloat(CombineMode, mode)));
        fade.SetTarget(this);
        return fade;
    }

    static void Set(Material material, Vector2 value)
    {
        material.SetFloat(Start, value.X);
        material.SetFloat(End, value.Y);
    }
}
