namespace Harbinet.Foundation;

/// <summary>A component that can describe its state for diagnostics.</summary>
public interface ILogContextProvider
{
    string Name { get; }
    IDictionary<string, object?> GetContextData();
}
