using System.Collections;

namespace Harbinet.App;

/// <summary>The watchdog: turns a step that takes too long, and has no line, into a loading error.</summary>
public sealed class ContactUsAppLoadingOperation : AppLoadingOperation
{
    public int timeoutSeconds;
    public AppLoadingOperation referenceAppLoadingOperation = null!;

    public override void Run() => StartRoutine(Watch());

    IEnumerator Watch()
    {
        yield return ServiceLocator.ReadingTime.Wait(timeoutSeconds, () => referenceAppLoadingOperation.Completed);
        // Over a slow line the configuration takes a minute, and the step itself says when a call has failed.
        yield return new WaitUntil(() => referenceAppLoadingOperation.Completed || !NetworkOnlineChecker.IsInternetAvailable);
        if (!referenceAppLoadingOperation.Completed)
            FailLoading(new AppLoadingOperationException("open app too long", nameof(ContactUsAppLoadingOperation)));
        Completed = true;
    }
}
