using System.Reflection;
using System.Text.Json;

namespace Harbinet.Server;

/// <summary>The handlers of all features, by the name of their call.</summary>
sealed class CallTable
{
    const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, Handler> handlers = [];

    /// <summary>The names of the calls that nobody else can make.</summary>
    public IEnumerable<string> ForDevelopers =>
        handlers.Where(static handler => handler.Value.DevelopersOnly).Select(static handler => handler.Key);

    public IEnumerable<(string Name, Type? Request)> All => handlers.Select(static handler =>
        (handler.Key, Array.Find(handler.Value.Parameters, static parameter => parameter.ParameterType != typeof(Caller))?.ParameterType));

    /// <summary>Any thread may ask.</summary>
    public bool Knows(string name) => handlers.ContainsKey(name);

    public void AddAllOf(Feature feature)
    {
        foreach (var method in feature.GetType().GetMethods(Declared))
            foreach (var call in method.GetCustomAttributes<CallAttribute>())
                if (!handlers.TryAdd(call.Name, new(feature, method, method.GetParameters(), call.DevelopersOnly)))
                    throw new ServerStartException(
                        $"{handlers[call.Name].Feature.GetType()} and {feature.GetType()} both answer \"{call.Name}\".");
    }

    /// <exception cref="CallFailed">There is no such call, it isn't for this caller, or the request is malformed.</exception>
    public object? Run(Envelope call, Caller? player)
    {
        var (feature, method, parameters, developersOnly) = handlers.GetValueOrDefault(call.Name)
            ?? throw new CallFailed($"There is no call \"{call.Name}\".", CallFailure.NotFound);
        if (developersOnly && player?.IsDeveloper != true)
            throw new CallFailed($"\"{call.Name}\" is for developers only.", CallFailure.Forbidden);
        var arguments = Array.ConvertAll(parameters, parameter => parameter.ParameterType == typeof(Caller)
            ? player ?? throw new CallFailed($"\"{call.Name}\" needs a login.", CallFailure.Unauthorized)
            : Request(call.Payload, parameter.ParameterType));
        return method.Invoke(feature, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    /// <summary>Every text and list has a bound here, so that no handler has to think of one.</summary>
    public static object Request(string json, Type type)
    {
        try
        {
            return RecordJson.ReadBounded(string.IsNullOrWhiteSpace(json) ? "{}" : json, type, static remark =>
            {
                if (!remark.IsUnknownKey)
                    throw new CallFailed($"The request is malformed: {remark}.");
            });
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            throw new CallFailed("The request is no JSON object.");
        }
    }

    sealed record Handler(Feature Feature, MethodInfo Method, ParameterInfo[] Parameters, bool DevelopersOnly);
}
