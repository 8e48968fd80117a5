namespace Harbinet.ApiClient.CloudMessages;

public sealed record SendTokenInput(string token);

public sealed record SendPlayerDataInput(string userName, string lang, string timezone);
