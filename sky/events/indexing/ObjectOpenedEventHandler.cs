namespace Ostrel.Sky;

/// <summary>An object was opened in the system's search.</summary>
public delegate void ObjectOpenedEventHandler(int type, long objectID);
