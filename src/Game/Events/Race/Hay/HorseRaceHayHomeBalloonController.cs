using Harbinet.Home;
using R3;

namespace Harbinet.Events;

/// <summary>A balloon at the race's tile: there is hay to feed. It comes whenever the home does.</summary>
public sealed class HorseRaceHayHomeBalloonController : Component
{
    public StepSequencePlayer balloonSequencer = null!;
    Transform balloon = null!;

    IDisposable? _subscriptions;

    public static Element Build() => Area().Size(120, 116).Named("hay-balloon").With<HorseRaceHayHomeBalloonController>(static it =>
    {
        it.balloon = Balloon("down", hot: false, Icon("icons/hay", 72).At(new Vector2(0.5f), 0, 4)).Scaled(0)(it.Transform).Transform;
        it.balloonSequencer = it.SceneObject.AddComponent<StepSequencePlayer>(player =>
            player.Steps.Add(new("", _ => it.balloon.TweenScale(1, 0.3).SetEase(Ease.OutBack), Delay: 0.4)));
    });

    public void UpdateSequence(int amount, string scene)
    {
        var (isHome, isPlaying) = (scene == HomePanelController.SceneName, balloonSequencer.Current is { IsPlaying: true });
        Log.Info($"UpdateSequence Called - amount: {amount}, scene: {scene}, isHomePanel: {isHome}, IsPlaying: {isPlaying}");
        if (amount > 0 && isHome)
        {
            if (!ServiceLocator.RaceManager.IsIngredientEventActive || isPlaying)
                return;
            Log.Info($"Started Sequence Executed - IsPlaying: {isPlaying}");
            balloonSequencer.Play();
            return;
        }

        Log.Info($"Killed Sequence Executed - IsPlaying: {isPlaying}");
        balloonSequencer.Stop();
        balloon.LocalScale = Vector3.Zero;
    }

    protected override void OnEnable() => _subscriptions = ServiceLocator.RaceManager.ObserveSpecialIngredientAmount()
        .CombineLatest(ActiveScenes(), static (amount, scene) => (amount, scene)).DistinctUntilChanged()
        .Subscribe(now => UpdateSequence(now.amount, now.scene));

    protected override void OnDisable() => _subscriptions?.Dispose();

    static Observable<string> ActiveScenes() => Observable.FromEvent<Action<Scene?, Scene>, string>(
        static handler => (_, scene) => handler(scene.Name),
        static handler => SceneManager.ActiveSceneChanged += handler, static handler => SceneManager.ActiveSceneChanged -= handler)
        .Prepend(SceneManager.ActiveScene.Name);
}
