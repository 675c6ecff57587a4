namespace Ostrel.Service.Links;

/// <summary>Takes a link that opened the program, or one that the program opens inside itself.</summary>
/// <returns>Whether it was carried out; any other is offered again.</returns>
public delegate bool OpenedByURLEventHandler(string url);
