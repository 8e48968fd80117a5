using Zivazo.CurrencyAnimation;

namespace Harbinet.Home;

/// <summary>Lets a booster fly to a card, and what it brings pop up there.</summary>
public sealed class ParticleAnimationExecutor : Component
{
    /// <summary>From the start until the text has gone.</summary>
    public bool IsExecuting { get; private set; }

    /// <summary>The club war's fox still hands over the swords of the last match.</summary>
    static bool IsFoxBusy => ServiceLocator.ClubWarDataModel.SwordsGainedFromEndMatch > 0;

    public async Task ExecuteAnimation(BoosterAnimationData data, CancellationToken cancellation)
    {
        IsExecuting = true;
        Log.Info($"[Executor] Starting animation for {data.BoosterId}");
        try
        {
            // Nobody would see it behind a popup.
            await Frames.Until(
                () => !IsFoxBusy && SceneManager.ActiveScene == SceneObject.Scene
                    && data.TargetPosition is { SceneObject.ActiveInHierarchy: true },
                this, cancellation);
            data.OnStarted?.Invoke();
            await RewardGainedAnimationManager.Animate(
                new() { UseBlackOverlay = false, UseCgaActivation = false }, cancellation, new CustomRewardAnimationParams
                {
                    Amount = 1,
                    ParticleSprite = data.ParticleSprite,
                    Target = data.TargetPosition,
                    From = data.StartPosition,
                    DisplayTextAmount = false,
                    DisplayImageSprite = false,
                    OverrideParticleFlyTime = data.ParticleFlyTime,
                    OverrideParticleDelay = data.ParticleDelay,
                    OnParticleSequenceCompleted = () => Land(data),
                });
            cancellation.ThrowIfCancellationRequested();
        }
        catch (OperationCanceledException)
        {
            Log.Info($"[Executor] Animation cancelled for {data.BoosterId}");
            IsExecuting = false;
        }
        catch (Exception error)
        {
            // The others still have their turn.
            Log.Error($"[Executor] Animation failed for {data.BoosterId}: {error.Message}");
            IsExecuting = false;
        }
    }

    void Land(BoosterAnimationData data)
    {
        Log.Info($"[Executor] Particle sequence completed for {data.BoosterId}");
        data.OnCompleted?.Invoke();
        if (data.DisplayText == "" || !data.TargetPosition.IsPresent())
        {
            IsExecuting = false;
            return;
        }

        var text = ChooseTableBoosterTextController.Build()(data.TargetPosition);
        text.RectTransform!.AnchoredPosition += data.TextOffset;
        text.GetComponent<ChooseTableBoosterTextController>()!.SetupBoosterText(data.DisplayText, () =>
        {
            IsExecuting = false;
            Destroy(text);
        });
    }
}

/// <summary>What a booster brings, for a moment on the card.</summary>
public sealed class ChooseTableBoosterTextController : Component
{
    TextLabel amountText = null!;
    Action? finished;

    public static Element Build() =>
        Area().Size(320, 90).At(new Vector2(0.5f)).OutsideLayout().With<ChooseTableBoosterTextController>(static it =>
            it.Transform.Build(Pill("sun", Text("", 44, Theme.OnSun, FontWeight.ExtraBold).Fill(-10, 0, -10, 0)
                .Out<TextLabel>(label => it.amountText = label)).Size(210, 72)));

    public void SetupBoosterText(string text, Action finished)
    {
        (amountText.Text, this.finished) = (text, finished);
        Transform.LocalScale = new Vector3(0, 0, 1);
        new Sequence()
            .Append(Transform.TweenScale(Vector3.One, 0.25).SetEase(Ease.OutBack))
            .AppendInterval(0.7)
            .Append(Transform.TweenScale(new Vector3(0, 0, 1), 0.15).SetEase(Ease.InQuad))
            .OnComplete(OnAnimationFinished);
    }

    public void OnAnimationFinished() => finished?.Invoke();
}
