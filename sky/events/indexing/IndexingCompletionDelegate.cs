namespace Ostrel.Sky;

/// <summary>Everything was indexed, or it failed.</summary>
public delegate void IndexingCompletionDelegate(bool result);
