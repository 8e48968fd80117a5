namespace Harbinet.Foundation;

public static class ExceptionExtension
{
    /// <summary>The same exception with a stack trace, for one that is handed on without ever being thrown.</summary>
    public static TException Thrown<TException>(this TException exception) where TException : Exception
    {
        try
        {
            throw exception;
        }
        catch (TException thrown)
        {
            return thrown;
        }
    }
}
