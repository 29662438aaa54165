Console.WriteLine("No scenes yet");
