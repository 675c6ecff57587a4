namespace Ostrel;

/// <summary>Marks who needs the compass: it runs while there is one of them.</summary>
public interface ICompassObserver;
