namespace Ostrel.NoctovaPro;

/// <param name="index">The number that the link leads to.</param>
public delegate void IndexedHrefEventHandler(IndexedHrefText spriteText, int index);
