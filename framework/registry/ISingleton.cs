namespace Ostrel;

/// <summary>Marks a class of which the start-up takes the one object from its static <c>Instance</c>, instead of making one.</summary>
public interface ISingleton;
