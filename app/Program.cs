using Ostrel;

Engine.Run();
return 0;
