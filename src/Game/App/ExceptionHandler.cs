using Harbinet.Engine;

namespace Zivazo;

/// <summary>Where every exception goes that nobody else handles. The caller goes on.</summary>
public static class ExceptionHandler
{
    public static void HandleException(Exception error) => Log.Exception(error);

    /// <summary>Takes a step whose fault must not stop what comes after it.</summary>
    public static void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            HandleException(error);
        }
    }
}
