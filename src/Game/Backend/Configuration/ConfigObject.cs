namespace Zivazo;

/// <summary>A part of the remote configuration, found by its name among others of its kind.</summary>
public abstract class ConfigObject
{
    public string ConfigName { get; set; } = "";
}
