namespace Ostrel.Sky;

/// <summary>Told once the server's small bodies are stored: which are new, which were replaced, and which the server has taken back.</summary>
public delegate void OnUpdateEllipticalsDelegate(List<EllipticalObject> inserted, List<EllipticalObject> updated, List<EllipticalObject> removed);
