using Zivazo;

namespace Harbinet.Economy;

static class CallFailures
{
    /// <summary>Tells the player that the call has failed. It still fails, so that its cause reaches the log.</summary>
    public static async Task<T> ToastedOnFailure<T>(this Task<T> call)
    {
        try
        {
            return await call;
        }
        catch
        {
            ToastManager.ShowLocalized("RequestError", ToastType.Error);
            throw;
        }
    }
}
