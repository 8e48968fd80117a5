namespace Harbinet.Backend;

public sealed class ConfigNotFoundException(string configId, string? message = null, Exception? inner = null)
    : Exception(message ?? "Config not found: " + configId, inner)
{
    public string ConfigId => configId;
}
