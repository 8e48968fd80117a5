namespace Harbinet.Foundation;

/// <summary>Describes the failure in place of the state when a component can't describe itself.</summary>
public class SafeLogContextProvider : ILogContextProvider
{
    public SafeLogContextProvider(ILogContextProvider wrapped, string name)
    {
        ArgumentNullException.ThrowIfNull(wrapped);
        ArgumentNullException.ThrowIfNull(name);
        Wrapped = wrapped;
        FallbackName = name;
    }

    public ILogContextProvider Wrapped { get; }
    public string FallbackName { get; }

    public string Name
    {
        get
        {
            try
            {
                return Wrapped.Name;
            }
            catch (Exception)
            {
                return FallbackName;
            }
        }
    }

    public IDictionary<string, object?> GetContextData()
    {
        try
        {
            return Wrapped.GetContextData();
        }
        catch (Exception error)
        {
            return new Dictionary<string, object?> { ["Exception"] = ExceptionContext(error) };
        }
    }

    static Dictionary<string, object?> ExceptionContext(Exception exception)
    {
        try
        {
            var context = new Dictionary<string, object?>
            {
                ["Message"] = exception.Message,
                ["StackTrace"] = exception.StackTrace,
            };
            if (exception.InnerException is { } inner)
                context["Inner"] = ExceptionContext(inner);
            return context;
        }
        catch (Exception)
        {
            return new Dictionary<string, object?>();
        }
    }
}
