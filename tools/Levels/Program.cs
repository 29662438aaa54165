Console.WriteLine("levels: no commands yet");
