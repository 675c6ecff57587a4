namespace Ostrel.Sky;

/// <summary>Where the model or picture of a small body comes from.</summary>
public enum SourceType { Local, Server }
