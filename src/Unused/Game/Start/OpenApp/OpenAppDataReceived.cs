namespace Harbinet.FoundationEngine;

/// <summary>The player, the variants of the running tests and the audiences that the player belongs to.</summary>
public class OpenAppDataReceived : SceneEvent<RuzuraDeze, Dictionary<string, string>, string[]>;
